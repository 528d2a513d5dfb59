/*
 * Draws one hero's details and answers the taps on them. setHero keeps the hero, fills what owned
 * and unowned heroes share, and then goes on to either the growth part or the summoning part, of
 * which one is visible at a time. The listeners bound in BindEvent read the kept hero when tapped,
 * so they serve whichever hero was set last. As that field starts out null, setHero must come
 * before a tap or an offer of equipment.
 */
using static Client.ClientUtils;

namespace Client;

/// <summary>The right side of the hero screen: who the hero is, how far grown, and the ways to grow or to summon.</summary>
public partial class UI_Item_CaptainData_SubView
{
    private const int LevelText = 300003, FractionText = 300001, CapacityText = 145000, PowerText = 145061;
    private const int PowerTipRow = 3002;
    private const float TipOffset = 18;

    private readonly RequestLock m_summoning = new();
    private HeroProxy.Hero m_hero = null!;

    /// <summary>
    /// Null when the hero's country has no row; ShowIdentity then switches the picture off.
    /// </summary>
    private ChooseInfluenceDefine? Civilisation => Data.Find<ChooseInfluenceDefine>(m_hero.config.country);

    public void setHero(HeroProxy.Hero hero)
    {
        m_hero = hero;
        var isOwned = hero.data != null;
        ShowIdentity(hero.config);
        m_pl_stars.Show(hero.star, hero.config.star);
        // Where the star has no row, the level stands in for its own limit: a hero of level 10
        // gets 10 and 10.
        var limit = HeroRules.StarRow(Data, hero.config, hero.star)?.starLimit ?? hero.level;
        m_lbl_level_LanguageText.Set(LevelText, Text(FractionText, hero.level, limit));
        // Without a next level the current row's number is used. At the highest level the bar gets
        // that number twice, so a row with 500 gives 500 of 500, whatever the hero has gathered.
        var needed = (hero.nextLevelConfig ?? hero.levelConfig)?.exp ?? 0;
        m_UI_Model_CaptainExpBar.SetExp(hero.IsMaxLevel() ? needed : hero.exp, needed);
        m_UI_Model_CaptainExpBar.ShowBtn(isOwned && !hero.IsMaxLevel());
        m_btn_starUp_GameButton.SetVisible(isOwned && !hero.IsStarMaxLevel());
        m_img_forbid_PolygonImage.SetVisible(!hero.IsLevelLimitByStar());
        m_pl_owned.SetVisible(isOwned);
        m_pl_summon.SetVisible(!isOwned);
        if (isOwned)
            ShowGrowth(hero);
        else
            ShowCrests(hero);
    }

    /// <summary>
    /// setHero does not touch the thumbnails, so this has to be called again after it when another
    /// hero is shown.
    /// </summary>
    public void OfferEquipment(bool isOffered)
    {
        m_btn_changeEquip_GameButton.SetVisible(isOffered);
        if (isOffered)
            m_UI_Item_EquipUse.ShowThumbnails(m_hero);
    }

    /// <summary>
    /// Only the return from a sub panel has a clip of its own; any other value of the type plays
    /// the common one.
    /// </summary>
    public void Open(CaptainPanelAnimationType type) =>
        m_UI_Item_CaptainData_Animator.Play(type == CaptainPanelAnimationType.OpenFromSubPanel ? "UA_IFCaptain_Right_On_3" : "OpenNoArb");

    public void Close(CaptainPanelAnimationType type) => m_UI_Item_CaptainData_Animator.Play(
        type == CaptainPanelAnimationType.CloseToSubPanel ? "UA_IFCaptain_Right_Off_2" : "UA_IFCaptain_Right_Off");

    /// <summary>The button looks locked below the star's level, and the listener says why.</summary>
    public void AddStarUpButtonClickedEvent(Action action) => m_btn_starUp_GameButton.OnClick(action);

    public void AddSkillUpButtonClickedEvent(Action action) => m_UI_Model_StandardButton_skillup.OnClick(action);

    public void AddTalentButtonClickedEvent(Action action) => m_UI_Model_StandardButton_gift.OnClick(action);

    protected override void BindEvent()
    {
        m_UI_Model_StandardButton_Blue.OnOrder(() =>
            m_summoning.Send<Protomsg.MsgGS2CLSummonHoroReply>(() => Proxy<HeroProxy>().SummonHero(m_hero.config.hero_id)));
        // The count handed over is the full price of a summon, the same number ShowCrests measures
        // the bar against, not the part still missing.
        m_UI_Model_CaptainHeadBar.AddClickEvent(() => UI.s_captainItemSource.Show(new CaptainItemSourceViewData
        {
            ResourceType = EnumResourceFromType.NormalItem,
            RequireItemId = m_hero.config.hero_debris,
            CaptainId = m_hero.config.hero_id,
            NeedItemCount = m_hero.config.hero_debris_num,
        }));
        m_UI_Model_CaptainExpBar.AddClickEvent(() =>
        {
            if (UI_Win_CaptainLevelUpMediator.CheckCanAddExp(m_hero))
                UI.s_captainLevelUp.Show(new CaptainLevelUpViewData(m_hero));
        });
        m_btn_arnyCountInfo_GameButton.OnClick(ExplainCapacity);
        m_btn_title_GameButton.OnClick(() => HeroTips.ShowCivilisation(m_hero.config, m_btn_title_GameButton));
        m_btn_powerQ_GameButton.OnClick(ExplainPower);
    }

    /// <summary>
    /// A count of zero hides the badge. The number is written all the same, so no old one is left
    /// in the label.
    /// </summary>
    private static void ShowBadge(UI_Model_StandardButton_Blue_SubView button, int count)
    {
        button.m_img_redpointNum_PolygonImage.SetVisible(count > 0);
        button.m_lbl_num_LanguageText.text = $"{count}";
    }

    private void ShowIdentity(HeroDefine row)
    {
        m_lbl_name_LanguageText.Set(row.l_nameID);
        m_lbl_title_LanguageText.Set(row.l_appellationID);
        // Quality counts from 1 and the colours from 0, so quality 1 takes the first colour.
        m_img_quality_PolygonImage.Color = StringToHtmlColor(RS.HeroQualityColor[row.hero_quality - 1]);
        m_img_titleimg_PolygonImage.Enabled = Civilisation != null;
        LoadSprite(m_img_titleimg_PolygonImage, Civilisation?.civilizationMark);
        UI_Model_CaptainTalent_SubView[] talents = [m_UI_Model_CaptainTalent1, m_UI_Model_CaptainTalent2, m_UI_Model_CaptainTalent3];
        talents.Fill(row.talent.Count, (talent, i) => talent.SetTalentId(row.talent[i]));
    }

    private void ShowGrowth(HeroProxy.Hero hero)
    {
        m_pl_skill.SetHero(hero);
        m_lbl_armyCount_LanguageText.Set(CapacityText, FormatComma(new TroopCapacity(hero).Total));
        m_lbl_power_LanguageText.Set(PowerText, FormatComma(hero.power));
        ShowBadge(m_UI_Model_StandardButton_gift, hero.GetCurPageRemainPoint(hero.talentIndex));
        // The talent badge counts points left on the page in use, but here there is only a yes or
        // no, so the badge reads 1 or is hidden.
        ShowBadge(m_UI_Model_StandardButton_skillup, hero.IsCanUpSkill() ? 1 : 0);
    }

    private void ShowCrests(HeroProxy.Hero hero)
    {
        m_UI_Item_SkillInSummon.SetHero(hero);
        m_UI_Model_CaptainHeadBar.SetExp(hero.itemCount, hero.config.hero_debris_num);
        m_UI_Model_StandardButton_Blue.Enable(hero.CanSummon());
        LoadSprite(m_img_sumIcon_PolygonImage, hero.itemConfig?.icon);
        LoadSprite(m_img_sumIconframe_PolygonImage, UI_Model_Item_SubView.GetQualityImg(hero.config.hero_quality));

        // Without an item row the count is null and the comparison false. The button then has
        // three states: hidden without a row, visible but grey and not interactable with a row
        // that lists no sources, and normal otherwise.
        var (more, hasSources) = (m_UI_Model_CaptainHeadBar.m_btn_add_GameButton, hero.itemConfig?.item_from.Count > 0);
        more.SetVisible(hero.itemConfig != null);
        more.Interactable = hasSources;
        // Both colours are set outright, since the hero shown before may have left the button
        // grey.
        if (hasSources)
            more.Object.GetOrAdd<MakeChildrenGray>().Normal();
        else
            more.Object.GetOrAdd<MakeChildrenGray>().Gray();
    }

    /// <summary>
    /// The capacity is built anew at each tap, so the tip goes by the attributes of that moment and
    /// not by those of the last setHero.
    /// </summary>
    private void ExplainCapacity() => HelpTip.CreateTip(new TroopCapacity(m_hero).Explain(), m_btn_arnyCountInfo_GameButton.Object)
        .SetStyle(HelpTipData.Style.arrowUp).SetOffset(TipOffset).Show();

    private void ExplainPower()
    {
        var row = Data.Get<HelpTipsDefine>(PowerTipRow);
        // The order matters, as the text takes its numbers by position: the total first, then
        // base, level, skills and talents.
        long[] shares = [m_hero.power, m_hero.baseScore, m_hero.levelScore, m_hero.skillScore, m_hero.talentScore];
        var text = Text(row.l_typeID, Text(row.l_data1, [.. shares.Select(share => FormatComma(share))]));
        HelpTip.CreateTip(text, m_btn_powerQ_GameButton.Object)
            .SetStyle(HelpTipData.Style.arrowDown).SetWidth(row.width).SetOffset(TipOffset).Show();
    }
}
