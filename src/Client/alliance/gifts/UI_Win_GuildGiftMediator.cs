/*
 * Shows the boxes of AllianceGifts in two tabs and the next chest of AllianceTreasures, and sends
 * the requests to open or remove them. Results come back as notes: those two classes record a
 * reply and raise one, and the handlers set up in Listen redraw the rows and bars and let the
 * rewards fly. If the window is closed by then, TellIfClosed reports the rewards instead. m_gifts
 * follows the rows of the current tab, and m_treasure holds a chest's rewards until they are
 * shown.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The alliance's gifts in two tabs, and the treasure that their keys have earned.</summary>
public sealed class UI_Win_GuildGiftMediator(SceneObject go) : WindowMediator<UI_Win_GuildGiftView>(go)
{
    private const int LevelText = 730115, ProgressText = 730290, ExpiresText = 733007, DeleteText = 733006;
    private const int PointsTip = 4016, GiftsTip = 4017, KeysTip = 4018, TreasureTip = 4019;
    private const double LightSeconds = 0.7, RewardSeconds = 1.5;
    private const string FlyingKeys = "UI_Item_GuildGiftBoxCur1", FlyingPoints = "UI_Item_GuildGiftBoxCur2";

    private bool m_isCommon;
    /// <summary>
    /// In the order of the rows on screen. It is replaced together with them in FillToList, so an
    /// index found here is also a row's index.
    /// </summary>
    private List<AllianceGiftInfo> m_gifts = [];

    /// <summary>What the treasure gave. The chest stays open until that is shown, and no other is opened.</summary>
    private RewardGetData? m_treasure;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    /// <summary>
    /// Without an alliance, or at gift level 0, the row for level 1 is used, so there is one to
    /// read in either case.
    /// </summary>
    private static AllianceGiftLevelDefine Level =>
        Data.Get<AllianceGiftLevelDefine>((int)Math.Max(1, Alliance.GetGuild()?.GiftLevel ?? 1));

    private static AllianceTreasureInfo? NextTreasure => Alliance.Treasures.MTreasures is [var next, ..] ? next : null;

    private ListView Rows => m_isCommon ? view.m_sv_list_common_ListView : view.m_sv_list_uncommon_ListView;

    /// <summary>
    /// Closing before an opened chest has shown its rewards shows them now. ShowTreasure clears the
    /// field, so they do not appear twice.
    /// </summary>
    public override void WinClose() => ShowTreasure();

    protected override void Listen()
    {
        On(CmdConstant.AllianceGiftInfoChange, () => FillToList(rewind: false));
        On([CmdConstant.AllianceInfoUpdate, CmdConstant.AllianceStoreUpdate], UpdateInfo);
        On(CmdConstant.AllianceTreasureInfoChange, UodateTreasureInfo);
        On(CmdConstant.AllianceGiftTopInfoChange, UpdateGiftTopInfo);
        On(CmdConstant.AllianceGiftRedPoint, CheckRedPoint);
        On(CmdConstant.AllianceGiftReceive, OnOpened);
        On(CmdConstant.OneKeyAllianceGiftReceive, OnAllOpened);
        On(CmdConstant.AllianceTreasureReceive, OnTreasureOpened);
    }

    protected override void InitData() => Alliance.SendQueryStoreRequest();

    protected override void BindUIData()
    {
        // Starts on the common tab only if that alone has gifts waiting: 3 common and 0 uncommon
        // open it, while 3 and 1, or none at all, open the other. The toggle is set without
        // notifying, since the fill below does the work of a tab change.
        m_isCommon = Alliance.Gifts.GetGiftRedCommon() >= 1 && Alliance.Gifts.GetGiftRedUnCommon() < 1;
        (m_isCommon ? view.m_ck_normal_GameToggle : view.m_ck_rara_GameToggle).SetIsOnWithoutNotify(true);
        UpdateInfo();
        CheckRedPoint();
        FillToList(rewind: true);

        // The other tab has its template before the player goes there.
        (m_isCommon ? view.m_sv_list_uncommon_ListView : view.m_sv_list_common_ListView).Fill<UI_Item_GuildGiftBoxView>(0, (_, _) => { });
        // Keeps the remaining times current and lets a row turn to expired. Rows is read at each
        // tick, so the refresh follows the tab. The order of the rows stays until the next
        // FillToList.
        Every(1, () => Rows.ForceRefresh());
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        Explain(view.m_btn_topPoint_GameButton, PointsTip, HelpTipData.Style.arrowUp);
        Explain(view.m_btn_question_GameButton, GiftsTip, HelpTipData.Style.arrowUp);
        Explain(view.m_btn_key_GameButton, KeysTip, HelpTipData.Style.arrowDown);
        view.m_btn_delete_GameButton.OnClick(onDelAllPassGift);
        view.m_btn_getAll.OnClick(InTurn(nameof(onGetAllGift), onGetAllGift));
        view.m_btn_Box_GameButton.OnClick(InTurn(nameof(onBigGiftHelp), onBigGiftHelp));
        view.m_ck_normal_GameToggle.OnChosen(() => ShowTab(isCommon: true));
        view.m_ck_rara_GameToggle.OnChosen(() => ShowTab(isCommon: false));
    }

    private static void Explain(GameButton button, int row, HelpTipData.Style style) =>
        button.OnClick(() => HelpTip.CreateTip(row, button.Object).SetStyle(style).Show());

    /// <summary>Those that can be opened, then the expired and the opened ones, each newest first.</summary>
    private static List<AllianceGiftInfo> SortGift(IEnumerable<AllianceGiftInfo> gifts) =>
    [
        .. gifts.OrderBy(gift => Alliance.Gifts.HasGetGift(gift.id) ? 2 : gift.expireTime > ServerNow ? 0 : 1)
            .ThenByDescending(gift => gift.sendTime),
    ];

    /// <summary>
    /// Nothing is taken from the lists here. The reply carries the time of the removal, by which
    /// AllianceGifts hides what was opened or expired by then; gifts still waiting stay.
    /// </summary>
    private void onDelAllPassGift() =>
        Alert.CreateAlert(DeleteText).SetLeftButton().SetRightButton(InTurn(nameof(Alliance.SendGiftDelAll), DeleteAll))
            .SetDestructive().SetSubject(nameof(Alliance.SendGiftDelAll)).Show();

    private void DeleteAll() => Request<MsgCL2GSGuildGiftRemoveReply>(Alliance.SendGiftDelAll);

    private void ShowTab(bool isCommon)
    {
        m_isCommon = isCommon;
        FillToList(rewind: true);
    }

    private void FillToList(bool rewind)
    {
        // SortGift makes a new list, so the proxy's own order is untouched. It ranks waiting gifts
        // 0, expired ones 1 and opened ones 2, and an opened gift that has since expired stays at
        // 2.
        var gifts = SortGift(m_isCommon ? Alliance.Gifts.MGiftCommons : Alliance.Gifts.MGiftUnCommons);
        view.m_sv_list_common_ListView.SetVisible(m_isCommon);
        view.m_sv_list_uncommon_ListView.SetVisible(!m_isCommon);
        view.m_btn_getAll.SetVisible(m_isCommon);
        view.m_lbl_labelNormal_LanguageText.Color = ColorHelper.ColorOf(m_isCommon ? ColorEnumType.Selected : ColorEnumType.Unselect);
        view.m_lbl_labelRare_LanguageText.Color = ColorHelper.ColorOf(m_isCommon ? ColorEnumType.Unselect : ColorEnumType.Selected);
        Rows.FillSteadily(gifts, gift => (gift.id, null), shown =>
        {
            // Taken over here and not before the call, so that m_gifts changes together with the
            // rows it describes.
            m_gifts = shown;
            return new() { ItemEnter = item => ShowGift(item.go!.ViewAs<UI_Item_GuildGiftBoxView>(), shown[item.index]) };
        }, rewind, view.m_lbl_nogift_LanguageText);
    }

    private void ShowGift(UI_Item_GuildGiftBoxView row, AllianceGiftInfo gift) => row.Show(gift, InTurn(
        gift.id, () => Request<MsgCL2GSGuildGiftRecvReply>(
            () => Alliance.SendGetGift(gift.id, gift.giftId), missed: reply => TellIfClosed(reply.RecvData?.Res))));

    private void onGetAllGift()
    {
        // The button shows on the common tab only, so m_gifts holds the common gifts here. If none
        // can be opened any more, no request is sent.
        if (m_gifts.Exists(gift => gift.expireTime > ServerNow && !Alliance.Gifts.HasGetGift(gift.id)))
        {
            Request<MsgCL2GSGuildGiftOneKeyRecvReply>(
                Alliance.SendGetAllGift, missed: reply => TellIfClosed(reply.RecvData.SelectMany(opened => opened.Res)));
        }
    }

    private void onBigGiftHelp()
    {
        // While the last chest's rewards are still to be shown, a click does nothing. Otherwise it
        // opens the next chest or, if none waits, explains how the treasure works.
        if (m_treasure != null)
            return;

        if (NextTreasure is { } treasure)
        {
            Request<MsgCL2GSGuildTreasureRecvReply>(
                () => Alliance.SendGetBestGift(treasure.id, treasure.treasureId), missed: reply => TellIfClosed(reply.Awards));
        }
        else
            HelpTip.CreateTip(TreasureTip, view.m_btn_Box_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show();
    }

    /// <summary>Opened again, the window shows by itself what comes.</summary>
    private static void TellIfClosed(IEnumerable<Resource>? granted)
    {
        if (!UI.s_AllianceGift.IsOpen)
            RewardNews.Tell(granted);
    }

    private void UpdateInfo()
    {
        UpdateGiftTopInfo();
        UodateTreasureInfo();
    }

    private void UpdateGiftTopInfo()
    {
        var (points, level) = (Alliance.Store.GetGiftPoint(), Level);
        view.m_lbl_boxLevel_LanguageText.Set(LevelText, level.id);

        // At the highest level they go on growing, and lead nowhere.
        ShowBar(view.m_pb_giftBar_GameSlider, view.m_lbl_giftbarText_LanguageText, Math.Min(points, level.exp), level.exp);
    }

    private void UodateTreasureInfo()
    {
        var (treasure, waiting) = (Data.Get<AllianceTreasureDefine>(Level.treasureId), Alliance.Treasures.TreasureCount);
        view.m_lbl_boxName_LanguageText.Set(treasure.l_nameId);
        ShowBar(view.m_pb_boxBar_GameSlider, view.m_lbl_boxbarText_LanguageText, Alliance.Store.GetKeyPoint(), treasure.reqPoints);
        view.m_UI_Redpoint.ShowRedPoint(waiting);
        view.m_img_polygonImage_PolygonImage.SetVisible(waiting > 0);
        view.m_lbl_passTime_LanguageText.SetVisible(waiting > 0);
        if (NextTreasure is { } next)
        {
            // At the end of the countdown this method runs again to turn to the following chest.
            // The note that AllianceTreasures raises when it drops an expired one leads here too.
            Countdown(view.m_lbl_passTime_LanguageText, next.expireTime, UodateTreasureInfo,
                left => Text(ExpiresText, ClientUtils.FormatTimeSplit((int)left)));
        }

        // The bar and the count are up to date by now, but the box is left alone: OnTreasureOpened
        // calls this method while the chest is open, and SetBox would shut it in the middle of its
        // effect.
        if (m_treasure != null)
            return;

        view.m_pl_box.SetBox(isOpened: false, isCanOpen: waiting > 0, view.m_btn_Box_GameButton);
        view.m_UI_Effect_Giftbox.SetVisible(waiting > 0);
    }

    private static void ShowBar(Slider bar, Text label, long points, long needed)
    {
        // The cast comes before the division, which would otherwise drop the fraction: 30 of 120
        // gives 0.25 and not 0. Max keeps a requirement of 0 from dividing by zero. The label
        // stays hidden until the depot is known.
        bar.Value = (float)points / Math.Max(1, needed);
        label.SetVisible(Alliance.Store.IsDepotKnown);
        label.Set(ProgressText, ClientUtils.FormatComma(points), ClientUtils.FormatComma(needed));
    }

    /// <summary>Shows what waits on each page.</summary>
    private void CheckRedPoint()
    {
        view.m_UI_redpoint_normal.ShowSmallRedPoint(Alliance.Gifts.GetGiftRedCommon());
        view.m_UI_redpoint_rara.ShowSmallRedPoint(Alliance.Gifts.GetGiftRedUnCommon());
        // The button opens common gifts, so the uncommon count has no say in it.
        view.m_btn_getAll.Enable(Alliance.Gifts.GetGiftRedCommon() > 0);
    }

    private void OnOpened(MsgCL2GSGuildGiftRecvReply reply)
    {
        // The gift is missing here, with an index of -1, if the player has changed to the other
        // tab since asking.
        var index = m_gifts.FindIndex(gift => gift.id == (long)reply.Id);
        // Refreshed first, so that the row already shows the gift's content and points when they
        // fly off from it.
        if (index >= 0)
            Rows.RefreshItem(index);
        // A row scrolled out of sight may have no object to fly from. The rewards are then told as
        // news, as for a gift on the other tab.
        if (index < 0 || Rows.GetItemByIndex(index)?.go.OrNull()?.ViewAs<UI_Item_GuildGiftBoxView>() is not { } row)
        {
            RewardNews.Tell(reply.RecvData?.Res);
            return;
        }

        // The row has room for the first kind only.
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(reply.RecvData?.Res ?? []);
        UIHelper.FlyRewardEffect(row.m_UI_Model_RewardGet.m_btn_animButton_GameButton.Object.Rect(), rewards, sendTips: rewards.Count > 1);
        Fly(FlyingKeys, row.m_lbl_keyCount_LanguageText, view.m_btn_key_GameButton, CmdConstant.AllianceTreasureInfoChange);
        Fly(FlyingPoints, row.m_lbl_sourceCount_LanguageText, view.m_btn_topPoint_GameButton, CmdConstant.AllianceGiftTopInfoChange);
    }

    /// <summary>
    /// The note is raised on landing and makes the matching bar redraw, so its number rises when
    /// the keys or points arrive and not before.
    /// </summary>
    private static void Fly(string template, Component from, Component to, Note landed) =>
        UIHelper.FlyTemplate(template, from.Object.Rect()!, to.Object.Position, () => Notify(landed));

    private void OnAllOpened(MsgCL2GSGuildGiftOneKeyRecvReply reply)
    {
        var groups = Proxy<RewardGroupProxy>();
        // Looks up a row for each opened gift, so equal gifts count each time: two of 5 keys and
        // one of 10 add up to 20. Gifts without a row in the table are left out of the sums.
        var rows = reply.RecvData.Select(opened => Data.Find<AllianceGiftRewardDefine>((int)opened.GiftId))
            .OfType<AllianceGiftRewardDefine>().ToList();
        var rewards = groups.GetRewardDataByRewardInfo(reply.RecvData.SelectMany(opened => opened.Res));
        AddPoints(EnumCurrencyType.allianceKeyPoint, rows.Sum(row => row.keyPoint), FlyingKeys, view.m_btn_key_GameButton);
        AddPoints(EnumCurrencyType.allianceGiftPoint, rows.Sum(row => row.giftPoint), FlyingPoints, view.m_btn_topPoint_GameButton);
        UpdateInfo();
        Rows.ForceRefresh();
        UI.s_rewardGetWin.Show(new RewardGetWinParam { List = rewards, IsNeedFly = true });

        // Puts the summed points among the rewards as a currency, with the template that flies and
        // the button it flies to. A sum of 0 gets no entry.
        void AddPoints(EnumCurrencyType currency, int points, string flyer, Component end)
        {
            if (points > 0)
                rewards.Add(groups.ConvertRewardGroupData((int)EnumRewardType.Currency, (int)currency, points, true, flyer, end.Object));
        }
    }

    private void OnTreasureOpened(MsgCL2GSGuildTreasureRecvReply reply)
    {
        view.m_UI_Effect_Giftbox.SetVisible(false);
        view.m_pl_box.OpenBox();
        // Has to be set before UodateTreasureInfo, which otherwise would close the box again. It
        // also blocks onBigGiftHelp until the rewards are shown.
        m_treasure = new RewardGetData { rewardGroupDataList = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(reply.Awards) };
        UodateTreasureInfo();
        After(LightSeconds, () => view.m_pl_effect.SetVisible(true));
        // ShowTreasure has to come before UpdateInfo: it clears m_treasure, and only then is the
        // box reset for the next chest.
        After(RewardSeconds, () =>
        {
            view.m_pl_effect.SetVisible(false);
            ShowTreasure();
            UpdateInfo();
        });
    }

    /// <summary>
    /// Called by the timer and by WinClose, whichever comes first; the other finds the field empty
    /// and shows nothing.
    /// </summary>
    private void ShowTreasure()
    {
        if (m_treasure is { } treasure)
            Notify(CmdConstant.RewardGet, treasure);
        m_treasure = null;
    }
}
