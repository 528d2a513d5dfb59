using Engine.UI;

namespace Client;

/// <summary>The frame and the looping effect of an awakened hero's head. The holder keeps only the last effect asked for.</summary>
internal sealed class AwakenedGlow(SceneObject holder, PolygonImage frame)
{
    private const int Epic = 4;
    private const int Legendary = 5;

    private string? m_wanted;

    /// <summary>Leaves the frame alone for a hero that does not glow.</summary>
    public void Show(int quality, int heroId, bool isSmall)
    {
        holder.SetActive(false);
        if (quality is not (Epic or Legendary)
            || Proxy<HeroProxy>().GetHeroByID(heroId) is not { data: not null } hero || !hero.IsAwakening())
            return;

        ClientUtils.LoadSprite(frame, RS.HeroUpQualityBg[quality - Epic]);
        Load(quality == Epic ? isSmall ? RS.HeroUpEffect_4M : RS.HeroUpEffect_4 : isSmall ? RS.HeroUpEffect_5M : RS.HeroUpEffect_5);
    }

    public void Load(string effectName)
    {
        m_wanted = effectName;
        holder.SetActive(true);
        if (holder.ChildCount > 0)
        {
            var shown = holder.GetChild(0);
            shown.SetActive(shown.Name == effectName);
            if (shown.Name == effectName)
                return;
            CoreUtils.assetService.Destroy(shown);
        }

        ClientUtils.UIAddEffect(effectName, holder, effect =>
        {
            if (effectName != m_wanted || holder.Find(effectName) != effect)
                CoreUtils.assetService.Destroy(effect);
        });
    }
}
