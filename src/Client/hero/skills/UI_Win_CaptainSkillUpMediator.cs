/*
 * Runs a panel where one button spends crests on a skill rise. The reply to a click is kept in
 * m_curUpSkillId and m_curUpSkillLevel and shown in the success window; when that window closes,
 * its HeroSkillUpSuccess notice starts Celebrate, which reads the two fields. Item and hero
 * updates redraw the panel only while no request is waiting. An awakening that is due is requested
 * from InitData, from Celebrate after a delay, or from WinClose.
 */
using Protomsg;
using static Client.ClientUtils;

namespace Client;

/// <summary>Raises a hero's skills with the hero's crests; the server picks the skill. With all mastered, the hero awakens.</summary>
public sealed class UI_Win_CaptainSkillUpMediator(SceneObject go)
    : CaptainSubPanelMediator<UI_Win_CaptainSkillUpView>(go, CmdConstant.HeroSkillUpVisible)
{
    private const int UpgradeText = 1970132, MasteredText = 145057, RandomSkillText = 166026, AllMasteredText = 166027;
    private const int NeedsStarText = 166052, FractionText = 300001;
    private const float LightDelay = 1.1f, AwakeningDelay = 1.5f, AwakeningSeconds = 1.5f, FadeSeconds = 0.25f;

    private HeroProxy.Hero m_hero = null!;
    /// <summary>
    /// Comes from the opener and can be absent, so each use allows for null.
    /// </summary>
    private SpriteRenderer? m_skillBg;
    private SkillWheel m_wheel = null!;
    private int m_curUpSkillId, m_curUpSkillLevel;

    protected override GameButton BackButton => view.m_btn_back_GameButton;

    private uint HeroId => (uint)m_hero.config.hero_id;

    /// <summary>
    /// Guards each send of the awakening request, so none goes out once the wheel counts as
    /// awakened.
    /// </summary>
    private bool IsAwakeningDue => m_hero.IsAwakening() && !m_wheel.IsAwakened;

    public override void CloseAniStart()
    {
        base.CloseAniStart();
        FadeBackdrop(to: 0);
    }

    public override void WinClose()
    {
        base.WinClose();
        m_skillBg.OrNull()?.SetVisible(false);
        // The player may close the panel while Celebrate's delay still runs, so a request that is
        // due goes out here. It has no reply handler, as there is no wheel left to animate.
        if (IsAwakeningDue && !IsWaiting && !CoreUtils.IsClearCore)
            Send(new MsgCL2GSAwakSkillRequest { HeroId = HeroId });
    }

    protected override void Listen()
    {
        base.Listen();
        On(CmdConstant.HeroSkillUpSuccess, Celebrate);
        On([CmdConstant.ItemInfoChange, CmdConstant.UpdateHero], () =>
        {
            if (!IsWaiting)
                RefreshPanel();
        });
    }

    protected override void InitData()
    {
        var data = OpenData<HeroSkillUpParam>();
        (m_hero, m_skillBg, m_wheel) = (data.hero, data.bgImg?.Get<SpriteRenderer>(), new SkillWheel(view, data.hero));
        m_skillBg?.SetVisible(true);
        FadeBackdrop(to: 1);
        RefreshPanel();
        m_wheel.ShowProgress();

        // The request of an earlier visit can have been lost.
        AwakenIfDue();
    }

    protected override void BindUIEvent()
    {
        base.BindUIEvent();
        view.m_UI_btn_lvup.OnOrder(OnClickedUpgrade);
        // The button is also disabled when crests are short. Binding the same handler to that
        // click lets the NeedsStarText tip appear even then.
        view.m_UI_btn_lvup.AddDisableClickEvent(OnClickedUpgrade);
        OneOf([view.m_UI_btn_lvup.gameObject], HeroId);
        view.m_btn_change_GameButton.OnClick(() => UI.s_itemExchange.Show(new ItemExchangeViewData(m_hero)));
        view.m_btn_add_GameButton.OnClick(() => UI.s_captainItemSource.Show(
            new CaptainItemSourceViewData { ResourceType = EnumResourceFromType.SkillLevel, CaptainId = m_hero.config.hero_id }));
    }

    /// <summary>
    /// Runs from the opposite end to the wanted alpha. After 0.1 of the 0.25 seconds the share is
    /// 0.4, which gives alpha 0.4 when fading to 1 and 0.6 when fading to 0. The share is capped at
    /// 1 for a tick that comes late, and Fade(0) sets the start before the timer's first tick.
    /// </summary>
    private void FadeBackdrop(float to)
    {
        void Fade(float share) => m_skillBg.OrNull()?.Color = Color.White.WithAlpha(float.Lerp(1 - to, to, Math.Min(share, 1)));
        Fade(0);
        Timer.Start(FadeSeconds, () => Fade(1), seconds => Fade(seconds / FadeSeconds), realTime: true, owner: view.gameObject);
    }

    private void RefreshPanel()
    {
        m_wheel.ShowSkills();
        if (m_hero.itemConfig is not { } crest)
            return;

        var (isDone, held, price) = (m_hero.IsAllSkillMax(), m_hero.itemCount, m_hero.GetSkillLevelUpCostItemNum());
        view.m_UI_herolvup_item.Refresh(crest);
        view.m_lbl_name_LanguageText.text = ItemTips.NameOf(crest);
        // Holding 50 of 40 fills the bar and no more, while 30 of 40 gives 0.75. The cast is
        // needed for that, as whole-number division would give 0.
        view.m_pb_rogressBar_GameSlider.Value = isDone || held >= price ? 1 : (double)held / price;
        view.m_lbl_itemNum_LanguageText.text = isDone ? FormatComma(held) : Text(FractionText, FormatComma(held), FormatComma(price));
        view.m_UI_btn_lvup.Enable(!isDone && held >= price);
        view.m_UI_btn_lvup.StandsFor = price;
        view.m_UI_btn_lvup.SetText(Text(isDone ? MasteredText : UpgradeText));
        view.m_lbl_desc_LanguageText.Set(isDone ? AllMasteredText : RandomSkillText);

        // With everything mastered there is nothing left to exchange for, so a null blank hides
        // the button and leaves the icon without a name.
        var blank = isDone ? null : Data.Find<ItemDefine>(m_hero.config.exchange);
        view.m_btn_change_GameButton.SetVisible(blank != null);
        LoadSprite(view.m_img_currency_icon_PolygonImage, blank?.icon);
        view.m_lbl_currency_iconNum_LanguageText.text = FormatComma(Proxy<BagProxy>().GetItemNum(m_hero.config.exchange));
    }

    private void OnClickedUpgrade()
    {
        if (m_hero.IsAllSkillMax())
            return;

        // Reached only while some skill is below its maximum, so if the unlocked ones are all at
        // theirs, the rest must be unlocked first. If neither test holds, the click does nothing.
        if (m_hero.IsAllUnlockSkillMax())
            Tip.CreateTip(NeedsStarText, Tip.TipStyle.Middle).Show();
        else if (m_hero.IsCanUpSkill())
            Request<MsgGS2CLUpgradeSkillReply>(new MsgCL2GSUpgradeSkillRequest { HeroId = HeroId }, OnUpgraded, RefreshPanel);
    }

    private void OnUpgraded(MsgGS2CLUpgradeSkillReply reply)
    {
        // Only the first skill of the reply counts. An error or an empty list opens no window and
        // leaves the two fields as they were.
        if (reply.ErrorCode != 0 || reply.Skills is not [var skill, ..])
            return;

        (m_curUpSkillId, m_curUpSkillLevel) = ((int)skill.SkillId, (int)skill.SkillLv);
        UI.s_captainSkillUpSuccess.Show(new CaptainSkillUpSuccessViewData(m_hero, m_curUpSkillId, m_curUpSkillLevel));
    }

    private void Celebrate()
    {
        // The gain is the difference between two levels: a rise to level 4 shows the power at 4
        // less the power at 3.
        int PowerAt(int level) => HeroRules.SkillPower(Data, [(m_curUpSkillId, level)]);
        GrowthEffects.ShowPowerGain(view.gameObject, PowerAt(m_curUpSkillLevel) - PowerAt(m_curUpSkillLevel - 1));
        // IndexOf gives -1 for a skill outside the list, and the celebration then ends with the
        // power gain, as it does for a slot that is not yet mastered.
        if (m_hero.config.skill.IndexOf(m_curUpSkillId) is not (>= 0 and var slot) || !m_wheel.IsMastered(slot))
            return;

        m_wheel.PlayMastered(slot);
        if (!m_hero.IsHaveAwakeningSkill())
            return;

        After(LightDelay, m_wheel.PlayNewLight);
        // The light starts after 1.1 seconds and the request follows after 1.1 + 1.5 = 2.6.
        // AwakenIfDue tests again, since the state can change in between.
        if (IsAwakeningDue)
            After(LightDelay + AwakeningDelay, AwakenIfDue);
    }

    private void AwakenIfDue()
    {
        if (IsAwakeningDue)
            Request<MsgGS2CLAwakSkillReply>(new MsgCL2GSAwakSkillRequest { HeroId = HeroId }, OnAwakened);
    }

    private void OnAwakened(MsgGS2CLAwakSkillReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        m_wheel.PlayAwakening();
        After(AwakeningSeconds, m_wheel.ShowProgress);
    }
}
