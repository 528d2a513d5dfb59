using Protomsg;
using static Client.ClientUtils;

namespace Client;

/// <summary>Feeds up to six items at a time to a hero's next star.</summary>
public sealed class UI_Win_CaptainStarUpMediator(SceneObject go)
    : CaptainSubPanelMediator<UI_Win_CaptainStarUpView>(go, CmdConstant.HeroStarUpVisible)
{
    private const int ItemsInRow = 3;
    private const int LastStarText = 166055, LevelTooLowText = 166056, NothingPlacedText = 166057, WasteText = 166058;
    private const int SlotsFullText = 166067, PreciousText = 166068, PercentText = 300102;

    /// <summary>The items take off shortly before their clip ends.</summary>
    private const float TakeOffLead = 0.2f, FlightSeconds = 0.35f;

    private const int PercentWithGainText = 300103;
    private const int FirstEarnedStar = 2;

    private HeroProxy.Hero m_hero = null!;
    private StarOffering m_offering = null!;
    private bool m_isPlayingEffNow;

    protected override GameButton BackButton => view.m_UI_Model_Interface.m_btn_back_GameButton;

    private bool IsBusy => m_isPlayingEffNow || IsWaiting;

    private bool TakesItems => !IsBusy && m_hero.star < HeroRules.StarSlots;

    private UI_Item_CaptainStarUpItem_SubView[] Slots => field ??=
        [view.m_img_item1, view.m_img_item2, view.m_img_item3, view.m_img_item4, view.m_img_item5, view.m_img_item6];

    /// <summary>Tells the player if the hero's level is too low for the next star.</summary>
    public static bool RequireLevelForStar(HeroProxy.Hero hero)
    {
        if (HeroRules.StarRow(Data, hero.config, hero.star) is not { } row)
            return false;

        if (hero.level < row.starLimit)
            Tip.CreateTip(LevelTooLowText, row.starLimit, hero.star + 1).SetStyle(Tip.TipStyle.Middle).Show();
        return hero.level >= row.starLimit;
    }

    protected override void Listen()
    {
        base.Listen();
        On([CmdConstant.ItemInfoChange, CmdConstant.UpdateHero], () =>
        {
            if (!IsBusy)
                Refresh();
        });
    }

    protected override void InitData()
    {
        m_hero = OpenData<HeroProxy.Hero>();
        m_offering = new StarOffering(m_hero);
        EmptySlots();
    }

    protected override void BindUIEvent()
    {
        base.BindUIEvent();
        view.m_UI_culture.OnOrder(OnClickedApply);
        view.m_btn_auto.OnClick(() => AutoPutAddStarExpItems(asks: true));
        OneOf([view.m_UI_culture.gameObject, view.m_btn_auto.gameObject, view.m_sv_listAddStar_ListView.Object], m_hero.config);
        view.m_btn_stardesc_GameButton.OnClick(() => ShowDescription(true));
        view.m_btn_closeButton_GameButton.OnClick(() => ShowDescription(false));
        view.m_btn_preview_GameButton.OnClick(OnClickedShowStarUpPreview);
        view.m_pl_starpreview_GameButton.OnClick(() =>
            view.m_pl_starpreview_ViewBinder.PlayHiding(() => view.m_pl_starpreview_GameButton.SetVisible(false)));
    }

    private static void ShowSureTip(Action confirmed)
    {
        if (!DailyReminders.IsDue(TipRemindProxy.AddStarExpSureItemRemind))
        {
            confirmed();
            return;
        }

        Alert.CreateAlert(PreciousText).SetLeftButton().SetRightButton().SetAlertToggle(isSilenced =>
        {
            if (isSilenced)
                DailyReminders.SkipToday(TipRemindProxy.AddStarExpSureItemRemind);
            confirmed();
        }).Show();
    }

    private void EmptySlots()
    {
        Array.Clear(m_offering.Slots);
        foreach (var slot in Slots)
            slot.SetVisible(false);
        Refresh();
    }

    private void Refresh()
    {
        var offers = m_offering.Offers();
        view.m_sv_listAddStar_ListView.FillGrid<UI_LC_CaptainAddStar_SubView, UI_Item_CaptainAddStarItem_SubView>(
            offers.Count, ItemsInRow, row => row.CaptainAddStarItemList, (cell, index) => ShowOffer(cell, offers[index]));
        RefreshStarLevelProcessUI();
    }

    private void ShowOffer(UI_Item_CaptainAddStarItem_SubView cell, HeroStarExpDefine item)
    {
        var spare = m_offering.SpareOf(item);
        var isOut = spare <= 0 && item.sure == 0;
        cell.m_UI_Model_Item.Refresh(Data.Find<ItemDefine>(item.itemID), spare > 0 ? FormatComma(spare) : "<color=red>0</color>");
        cell.m_UI_Model_Item.m_btn_animButton_GameButton.Interactable = spare > 0;
        cell.m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(spare > 0 ? () => TryPutItem(item) : null);
        cell.m_lbl_starExpNum_LanguageText.text = isOut ? "" : FormatComma(item.exp);
        cell.m_lbl_luckyNum_LanguageText.text = isOut ? "" : Text(PercentText, item.lucky);
        cell.m_btn_get.SetVisible(isOut);
        cell.m_btn_get.m_btn_languageButton_GameButton.OnClick(() => UI.s_captainItemSource.Show(
            new CaptainItemSourceViewData { ResourceType = EnumResourceFromType.StarLevel, RequireItemId = item.itemID }));
    }

    private void TryPutItem(HeroStarExpDefine item)
    {
        if (!TakesItems)
            return;

        if (m_offering.FreeSlot < 0)
            Tip.CreateTip(SlotsFullText).Show();
        else if (item.sure == 1)
            ShowSureTip(() => PutOnItem(item));
        else
            PutOnItem(item);
    }

    private void AutoPutAddStarExpItems(bool asks)
    {
        while (TakesItems && m_offering.FreeSlot >= 0 && m_offering.Offers().Find(item => m_offering.SpareOf(item) > 0) is { } next)
        {
            if (asks && next.sure == 1)
            {
                ShowSureTip(() => AutoPutAddStarExpItems(asks: false));
                return;
            }

            PutOnItem(next);
        }
    }

    private void PutOnItem(HeroStarExpDefine item)
    {
        if (m_offering.FreeSlot is not (>= 0 and var slot))
            return;

        m_offering.Slots[slot] = item;
        Slots[slot].Put(Data.Get<ItemDefine>(item.itemID), () => TakeBack(slot));
        Refresh();
    }

    private void TakeBack(int slot)
    {
        if (IsBusy)
            return;

        m_offering.Slots[slot] = null;
        Slots[slot].Take();
        Refresh();
    }

    private void OnClickedApply()
    {
        if (IsBusy)
            return;

        if (m_hero.IsStarMaxLevel())
            Tip.CreateTip(LastStarText).Show();
        else if (!RequireLevelForStar(m_hero))
            return;
        else if (m_offering.IsEmpty)
            Tip.CreateTip(NothingPlacedText).Show();
        else if (m_offering.Waste > 0)
            Alert.CreateAlert(Text(WasteText, FormatComma(m_offering.Waste))).SetLeftButton().SetRightButton(SendAddStarExp).Show();
        else
            SendAddStarExp();
    }

    private void SendAddStarExp()
    {
        var (star, earned) = (m_hero.star, m_offering.Earned());
        Request<MsgGS2CLUpgradeStarReply>(m_offering.ToRequest(), reply =>
        {
            if (reply.ErrorCode == 0)
                OnAddStarExpSuccess(star, m_offering.Earned() - earned);
        });
    }

    private void OnAddStarExpSuccess(int oldStar, long gain)
    {
        m_isPlayingEffNow = true;
        AudioManager.Instance.PlaySound(AudioEvent.UIWuJiangShengXingGo);
        var filled = m_offering.Slots.Zip(Slots).Where(pair => pair.First != null).ToList();
        var takeOff = filled.Max(pair => pair.Second.Rise()) - TakeOffLead;
        var target = view.m_lbl_stars.Stars[m_hero.star - 1].m_root_RectTransform;
        After(takeOff, () => filled.ForEach(pair =>
            Global<GlobalEffectMediator>().FlyHeroStarUpEffect(pair.First!.itemID, pair.Second.m_root_RectTransform, target)));
        After(takeOff + FlightSeconds, () =>
        {
            var isCritical = gain > m_offering.Experience;
            m_isPlayingEffNow = false;
            EmptySlots();
            SetStarLevelProcessEffect(gain, isCritical);
            if (m_hero.star != oldStar && view.info is { IsClosing: false })
                UI.s_captainStarUpSuccess.Show(new CaptainStarUpSuccessViewData(m_hero, oldStar));
        });
    }

    /// <summary>The tips of a star are thin: one that is not full yet must lack more than that, and one that is begun show more.</summary>
    private static float ShownFill(float fill) => fill is > 0 and < 1 ? 0.12f + (0.68f * fill) : fill;

    private void RefreshStarLevelProcessUI()
    {
        var (stars, placed) = (view.m_lbl_stars.Stars, m_offering.Experience);
        view.m_lbl_stars.Show(stars.Length, m_hero.config.star);
        foreach (var (i, star) in stars.Index())
        {
            star.m_img_starHighlight_PolygonImage.FillAmount = ShownFill(m_offering.FillOf(i, 0));
            star.m_img_starPreview_PolygonImage.FillAmount = ShownFill(m_offering.FillOf(i, placed));
            star.m_img_starPreview_PolygonImage.SetVisible(i >= m_hero.star);
        }

        view.m_UI_Common_Crit.SetVisible(false);
        view.m_lbl_luckyNum_LanguageText.Set(PercentText, m_offering.Luck);
        view.m_lbl_starExpNum_LanguageText.text = FormatComma(placed);
        view.m_img_exp_PolygonImage.SetVisible(!m_hero.IsStarMaxLevel());
        if (!m_hero.IsStarMaxLevel())
            MoveMarker(placed);
    }

    /// <summary>The marker stands under the star in which the placed experience would end.</summary>
    private void MoveMarker(int placed)
    {
        var reached = m_hero.star;
        while (reached < m_hero.config.star - 1 && m_offering.FillOf(reached, placed) == 1)
            reached++;

        var marker = view.m_img_exp_PolygonImage.Object;
        UIReLayout(view.m_lbl_stars.gameObject);
        marker.Position = marker.Position with { X = view.m_lbl_stars.Stars[reached].gameObject.Position.X };
        var (held, after) = (m_offering.FillOf(reached, 0) * 100, m_offering.FillOf(reached, placed) * 100);
        view.m_lbl_exp_LanguageText.text =
            m_offering.IsEmpty ? Text(PercentText, FormatF2(held)) : Text(PercentWithGainText, FormatF2(held), FormatF2(after - held));
    }

    private void SetStarLevelProcessEffect(long gain, bool isCritical)
    {
        var effect = view.m_UI_Common_Crit;
        effect.m_lbl_value_LanguageText.text = FormatComma(gain);
        effect.m_pl_cri_Animator.SetVisible(isCritical);
        GrowthEffects.Restart(effect.gameObject);
        if (isCritical)
            AudioManager.Instance.PlaySound(AudioEvent.UIWuJiangShengXingBaoJi);
    }

    private void OnClickedShowStarUpPreview()
    {
        view.m_pl_starpreview_ViewBinder.CloseAnimatorCallback();
        view.m_pl_starpreview_GameButton.SetVisible(true);
        view.m_UI_Item_AddStarPreview.Repeat(
            view.m_lbl_stars.Stars.Length - 1, (entry, i) => entry.Show(m_hero, FirstEarnedStar + i));
    }

    private void ShowDescription(bool isShown)
    {
        view.m_btn_closeButton_GameButton.SetVisible(isShown);
        view.m_pl_stardesc.SetVisible(isShown);
        view.m_pl_left.SetVisible(!isShown);
    }
}
