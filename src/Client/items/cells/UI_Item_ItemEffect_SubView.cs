/*
 * Loads the effect that belongs to a quality and swaps it for the old one once it has arrived.
 */
namespace Client;

/// <summary>The light behind an item, in the colour of its quality.</summary>
public partial class UI_Item_ItemEffect_SubView
{
    private const float EffectScale = 2;

    private string? m_curQualityName;

    public void SetQuality(int quality)
    {
        var name = $"UI_10039_{quality}";
        if (name == m_curQualityName)
            return;

        m_curQualityName = name;
        CoreUtils.assetService.Instantiate(name, effect =>
        {
            // If 3 is requested and then 4 before 3 arrives, the names differ and the late 3 is
            // destroyed.
            if (gameObject.IsMissing() || name != m_curQualityName)
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            ClientUtils.DestroyAllChild(gameObject);
            effect.SetParent(gameObject);
            (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, new Vector3(EffectScale));
        });
    }
}
