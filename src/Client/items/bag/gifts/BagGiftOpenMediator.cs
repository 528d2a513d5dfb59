/*
 * Shows what a kind of chest holds, either as a choice of one reward or as a trade of the chests
 * for their content, and sends the order. InitData reads the parameter and the reward group,
 * BindUIData shows one of the two panels, and the buttons send through Open. m_selectIndex points
 * into m_itemList; a click changes it and redraws the whole choice, and the confirm button turns
 * it into the position for the server.
 */
using Protomsg;

namespace Client;

/// <summary>So many chests, to be opened with a choice or traded for what they hold.</summary>
public sealed class BagGiftOpenParam
{
    public const int Choose = 1, Exchange = 2;

    public long ItemId;
    public long Num;
    public long ShowType;
}

/// <summary>Lets the player choose from a chest, or confirm a trade. It closes when the server has opened the chests.</summary>
public sealed class BagGiftOpenMediator(SceneObject go) : WindowMediator<BagGiftOpenView>(go)
{
    private const int ChooseTitle = 128013, CountText = 128014, ExchangeTitle = 128015;
    private const int MostInGrid = 6;

    private BagGiftOpenParam m_param = null!;
    private List<RewardGroupData> m_itemList = [];
    private int m_selectIndex;

    private int ItemId => (int)m_param.ItemId;

    /// <summary>Of equal rewards the first counts.</summary>
    public int GetChooseIndex() => Math.Max(0, m_itemList.FindIndex(reward => reward.Id == m_itemList[m_selectIndex].Id));

    protected override void InitData()
    {
        // Must come first, since ItemId on the next line reads m_param.
        m_param = OpenData<BagGiftOpenParam>();
        m_itemList = Proxy<RewardGroupProxy>().GetRewardDataByGroup(Data.Get<ItemDefine>(ItemId).data1);
    }

    protected override void BindUIData()
    {
        // Any ShowType other than Choose, also an unset 0, leads to the trade panel.
        var chooses = m_param.ShowType == BagGiftOpenParam.Choose;
        view.m_UI_Model_Window_TypeMid.setWindowTitle(Text(chooses ? ChooseTitle : ExchangeTitle));
        view.m_pl_chose.SetVisible(chooses);
        view.m_pl_exchange.SetVisible(!chooses);
        if (chooses)
            RefreshSelectReward();
        else
            RefreshExchange();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        // The choice is worked out at the tap, not when the button is bound. With the reward ids
        // 7, 9, 9 and the third one selected, GetChooseIndex sends 1, the first with that id; an
        // empty list gives 0.
        view.m_UI_ChoseSure.OnOrder(() => Open(() => Proxy<BagProxy>().UseSelfChooseGift(ItemId, m_param.Num, GetChooseIndex())));
        view.m_UI_exchangeSure.OnOrder(() => Open(() => Proxy<BagProxy>().UseItem(ItemId, m_param.Num)));
        OneOf([view.m_UI_ChoseSure.gameObject, view.m_UI_exchangeSure.gameObject], ItemId);
    }

    private void RefreshSelectReward()
    {
        view.m_lbl_ChoseCount_LanguageText.Set(CountText, ClientUtils.FormatComma(m_param.Num));
        var scrolls = m_itemList.Count > MostInGrid;
        view.m_sv_list_view_ListView.SetVisible(scrolls);
        // Up to six rewards go into the fixed grid. With seven the grid is given 0 cells, which
        // clears it, and the scrolling list takes over.
        view.m_UI_Model_RewardSelect.Repeat(scrolls ? 0 : m_itemList.Count, (cell, index) =>
        {
            cell.RefreshByGroup(m_itemList[index], RewardSource.Counted, isShowName: true);
            cell.m_UI_Model_Item.m_img_select_PolygonImage.SetVisible(index == m_selectIndex);
            (cell.ItemData3, cell.BtnClickListener) = (index, ClickListRewardItem);
        });
        if (!scrolls)
            return;

        // The list works by rows, so the rewards are cut into groups of Columns, the last of which
        // may be shorter. Refresh2 gets the row's number along with the selection, which counts
        // through the whole list and not within a row.
        var rows = m_itemList.Chunk(UI_Model_LC_RewardGet_SubView.Columns).ToList();
        view.m_sv_list_view_ListView.Fill<UI_Model_LC_RewardGet_SubView>(rows.Count, (row, index) =>
        {
            row.BtnClickListener = ClickListRewardItem;
            row.Refresh2(rows[index], index, m_selectIndex);
        });
    }

    private void ClickListRewardItem(UI_Model_RewardGet_SubView cell)
    {
        // Relies on ItemData3 holding the reward's index in m_itemList as an int, as the grid sets
        // it; another type or null would throw here.
        m_selectIndex = (int)cell.ItemData3!;
        RefreshSelectReward();
    }

    private void RefreshExchange()
    {
        var chests = Proxy<RewardGroupProxy>().ConvertRewardGroupData((int)EnumRewardType.Item, ItemId, m_param.Num);
        view.m_UI_itemBefore.RefreshByGroup(chests, RewardSource.Counted, isShowName: true);
        view.m_UI_itemAfter.SetVisible(m_itemList.Count > 0);
        // A group without rewards leaves only the chests on view, and the log names the group and
        // the item whose table rows need a look.
        if (m_itemList is not [var reward, ..])
        {
            Log.Error($"奖励组物品小于1 group:{string.Join(',', Data.Get<ItemDefine>(ItemId).data1)} itemId:{ItemId}");
            return;
        }

        // The group states what one chest gives: 200 in a chest and 3 chests are shown as 600.
        reward.number *= m_param.Num;
        view.m_UI_itemAfter.RefreshByGroup(reward, RewardSource.Counted, isShowName: true);
    }

    /// <summary>
    /// Both panels send through here. After an error the window stays open with its buttons as they
    /// were.
    /// </summary>
    private void Open(Action send) => Request<MsgGS2CLItemUseReply>(send, reply =>
    {
        if (reply.ErrorCode != 0)
            return;

        // Both are switched off before closing, so that a tap on the way out does not order the
        // chests again.
        view.m_UI_ChoseSure.Enable(false);
        view.m_UI_exchangeSure.Enable(false);
        Close();
    });
}
