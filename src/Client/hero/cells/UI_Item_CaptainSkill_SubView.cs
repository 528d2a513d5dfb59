namespace Client;

/// <summary>One skill of a hero: grey while it is locked, with its level once it is learnt. A tap explains it.</summary>
public partial class UI_Item_CaptainSkill_SubView
{
    private const int TipRow = 3003;
    private const int ArrowDown = 1;
    private const int ArrowUp = 2;

    private HeroProxy.Hero? m_hero;
    private int m_skillID;
    private int m_skillLevel;
    private int m_skillTipShowType;
    private bool m_isCreateTroop;

    /// <summary>0 unless the hero is awakened.</summary>
    private int m_heroAwakeSkillId;

    /// <param name="hero">Owned or not.</param>
    /// <param name="idx">The slot; the one after the last is the awakening skill. A slot that the hero lacks hides the icon.</param>
    /// <param name="skillTipShowType">1 puts the tip over the icon, 2 under it; else it finds its place.</param>
    /// <param name="isCreateTroop">The short tip of the window that sends a march.</param>
    public void SetSkillInfo(HeroProxy.Hero hero, int idx, int skillTipShowType = 0, bool isCreateTroop = false)
    {
        m_isCreateTroop = isCreateTroop;
        var id = SkillIn(hero.config, idx);
        gameObject.SetActive(id != 0);
        if (id == 0)
            return;

        (m_hero, m_skillID, m_skillTipShowType) = (hero, id, skillTipShowType);
        SetSkillDetail();
    }

    /// <summary>Without level and tip; the icon stays untappable afterwards.</summary>
    public void SetPreviewSkillInfo(HeroProxy.Hero hero, int idx)
    {
        m_UI_Item_CaptainSkill_GameButton.Interactable = false;
        var id = SkillIn(hero.config, idx);
        gameObject.SetActive(id != 0);
        if (id != 0)
            Show(id, level: 0, isLocked: false, showsLevel: false);
    }

    public void SetSkillInfo(Protomsg.SkillInfo skillInfo) =>
        Show((int)skillInfo.SkillId, (int)skillInfo.SkillLv, isLocked: false, showsLevel: true);

    /// <summary>For somebody else's hero.</summary>
    public void SetSkillInfo(int heroId, int skillId, int skillLevel, bool isHeroAwaken, bool needShowLevel)
    {
        if (Data.Find<HeroDefine>(heroId) is not { } hero)
            return;

        Show(skillId, skillLevel, isLocked: skillLevel < 1, needShowLevel);
        m_heroAwakeSkillId = isHeroAwaken ? hero.awakening_skills : 0;
    }

    /// <summary>Draws the slot again from the hero's present state.</summary>
    public void SetSkillDetail()
    {
        if (m_hero is not { } hero || RowOf(m_skillID) is not { } skill)
            return;

        var isAwakening = skill.open == SkillTip.AwakeningStar;
        var isLocked = isAwakening ? !hero.IsAllSkillMax() : hero.star < skill.open;
        var learnt = hero.data?.skills.Find(each => each.skillId == skill.ID);
        var level = hero.data == null ? skill.open == 1 ? 1 : 0 : learnt?.skillLevel ?? 0;
        Show(skill.ID, level, isLocked, showsLevel: learnt != null || level > 0);
        m_heroAwakeSkillId = hero.data != null && hero.IsAllSkillMax() ? hero.config.awakening_skills : 0;
        if (!isAwakening)
            return;

        m_img_Awakening_Image.SetVisible(true);
        var crest = m_img_Awakening_Image.Object.GetOrAdd<MakeChildrenGray>();
        if (isLocked)
            crest.Gray();
        else
            crest.Normal();
    }

    public virtual void OnSkillClick()
    {
        AudioManager.Instance.PlaySound(AudioEvent.UISkillsCheck);
        if (RowOf(m_skillID) is not { } skill)
            return;

        var awakening = Data.Find<HeroSkillDefine>(m_heroAwakeSkillId);
        if (awakening != null && SkillTip.IsEnhancing(awakening) && awakening.awakenEnhance == skill.ID)
            ShowAwakenSkillTip(skill, awakening);
        else
            ShowTip(new SkillTip(m_isCreateTroop).Describe(skill, m_skillLevel), m_skillTipShowType);
    }

    public void ShowAwakenSkillTip(HeroSkillDefine curSkill, HeroSkillDefine awakenSkill) =>
        ShowTip(new SkillTip(m_isCreateTroop).DescribeAwakened(curSkill, awakenSkill), m_skillTipShowType == ArrowDown ? ArrowDown : 0);

    protected override void BindEvent() => m_UI_Item_CaptainSkill_GameButton.OnClick(OnSkillClick);

    private static int SkillIn(HeroDefine hero, int slot) =>
        slot == hero.skill.Count ? hero.awakening_skills : hero.skill.ElementAtOrDefault(slot);

    private static HeroSkillDefine? RowOf(int id)
    {
        var row = Data.Find<HeroSkillDefine>(id);
        if (row == null)
            Log.Error($"{id} not found!");
        return row;
    }

    /// <summary>Leaves nothing of the skill that was shown before.</summary>
    private void Show(int id, int level, bool isLocked, bool showsLevel)
    {
        (m_skillID, m_skillLevel, m_heroAwakeSkillId) = (id, level, 0);
        if (RowOf(id) is not { } skill)
            return;

        ClientUtils.LoadSprite(m_img_icon_PolygonImage, skill.icon);
        ClientUtils.LoadSprite(m_img_icon_gray_PolygonImage, skill.icon);
        m_img_icon_PolygonImage.SetVisible(!isLocked);
        m_img_icon_gray_PolygonImage.SetVisible(isLocked);
        m_img_Awakening_Image.SetVisible(false);
        m_img_lvevlBg_PolygonImage.SetVisible(showsLevel);
        m_lbl_level_LanguageText.text = $"{level}";
    }

    private void ShowTip(string text, int placement)
    {
        var tip = HelpTip.CreateTip(text, gameObject).SetWidth(Data.Get<HelpTipsDefine>(TipRow).width)
            .SetOffset(m_root_RectTransform.Rect.Height / 2);
        if (placement is ArrowDown or ArrowUp)
            tip.SetStyle(placement == ArrowDown ? HelpTipData.Style.arrowDown : HelpTipData.Style.arrowUp);
        else
            tip.SetAutoFilter(false);
        tip.Show();
    }
}
