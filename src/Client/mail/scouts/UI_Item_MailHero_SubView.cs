/*
 * Fills one hero's cell in a scout's report with the portrait, name, stars and skill icons.
 * Refresh looks the name up in the hero table and, for a rally, sets it into a text together with
 * the leader's tag and name. The caller decides through showsSkills how much is revealed, but
 * stars and skills also need a star count above zero.
 */
using Protomsg;

namespace Client;

/// <summary>A hero in a scout's report.</summary>
public partial class UI_Item_MailHero_SubView
{
    private const int HeroOfText = 570110;
    private const int MostSkills = 5;

    /// <param name="hero">Somebody else's.</param>
    /// <param name="showsSkills">False hides the stars too.</param>
    /// <param name="rallyLeader">Is named with the hero; null for none.</param>
    public void Refresh(HeroInfo hero, bool showsSkills, EntityOwnerData? rallyLeader)
    {
        var (id, star) = ((int)hero.HeroId, (int)hero.Star);
        var name = Data.Find<HeroDefine>(id) is { } row ? Text(row.l_nameID) : "";
        m_UI_Model_CaptainHead.SetHero(id);
        // A leader without an alliance tag is not named, and the hero's name stands alone.
        m_lbl_name_LanguageText.text = rallyLeader is { GuildShortName.Length: > 0 }
            ? Text(HeroOfText, MailBody.Plain(rallyLeader.GuildShortName), MailBody.Plain(rallyLeader.PlayerName), name)
            : name;
        m_pl_stars.SetVisible(showsSkills && star > 0);
        m_UI_Model_HeadStar.Repeat(star, static (lit, _) => lit.SetShow(true));
        m_pl_skill.SetVisible(showsSkills && star > 0);
        if (hero.Skills.Count > MostSkills)
            Log.Error($"技能列表数据超出范围：{hero.Skills.Count}");
        // Seven skills are logged as an error and still give five icons.
        m_UI_Item_CaptainSkill.Repeat(Math.Min(hero.Skills.Count, MostSkills), (icon, i) => icon.SetSkillInfo(hero.Skills[i]));
    }
}
