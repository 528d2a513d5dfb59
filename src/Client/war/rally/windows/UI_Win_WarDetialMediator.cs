/*
 * Shows one rally, handed over as OpenData: a top item, the leader's soldier toggles and a list of
 * rows. Rows are made in two steps: FetchRows takes them from the proxy into m_rallyRows, and
 * RallyRows.Unfold turns those into m_itemWarDetialDatas, which the list callbacks index. A
 * RallyTroopChange event replaces m_itemWarData and may fetch again, or closes the window when the
 * rally is gone, while the timer unfolds the fetched rows anew without fetching. InitData must run
 * before anything that reads Rally, IsOurs or IsLeader.
 */
using Engine.UI;
using Protomsg;
using static Client.ItemWarDetialData;
using static Protomsg.EntityType;

namespace Client;

/// <summary>One rally: its armies and their soldiers. Its leader chooses which soldiers to ask for.</summary>
public sealed class UI_Win_WarDetialMediator(SceneObject go) : WindowMediator<UI_Win_WarDetialView>(go)
{
    private const int LeaderTip = 4023, NobodyInCityText = 730301, NobodyInPlaceText = 730302, NobodyText = 3348001, FullText = 730276;
    /// <summary>
    /// Indexed by itemType, as is the list view's ItemPrefabDataList, so a new kind of row needs
    /// its entry at the same position in both.
    /// </summary>
    private static readonly float[] s_heights = [100, 88, 94, 90, 94, 160];

    private readonly RallyOrders m_orders = new();
    private ItemWarData m_itemWarData = null!;
    /// <summary>
    /// The rows as fetched. Unfold derives the shown list from them, so a fold survives a redraw
    /// but not necessarily a new fetch.
    /// </summary>
    private List<ItemWarDetialData> m_rallyRows = [];
    private List<ItemWarDetialData> m_itemWarDetialDatas = [];

    private static RallyTroopsProxy Rallies => Proxy<RallyTroopsProxy>();

    private GuildMarchInfo Rally => m_itemWarData.rallyDetailEntity;

    private bool IsOurs => m_itemWarData.detialType == DetialType.rallyDetail;

    private bool IsLeader => (long)Rally.PlayerId == Proxy<PlayerProxy>().Rid;

    protected override void Listen() => On(CmdConstant.RallyTroopChange, OnRallyTroopChange);

    protected override void InitData()
    {
        m_itemWarData = OpenData<ItemWarData>();
        view.m_UI_Item_War.IsWarDetialUI = true;
    }

    protected override void BindUIData()
    {
        ClientUtils.LoadSprite(view.m_img_scene_PolygonImage, m_itemWarData.Scene);
        InitSoldierExpUI();
        InitTopItem();
        FetchRows();
        // Set once, while ShowRows decides whether it is visible. A missing target falls into the
        // first case, so WarSide.Of is reached with a target that exists.
        view.m_lbl_mes_LanguageText.text = Rally.TargetData?.Type switch
        {
            null or KEntityTypeNone or KEntityTypeCastle => Text(NobodyInCityText),
            KEntityTypeGuildFort or KEntityTypeGuildFlag or KEntityTypeTemple or KEntityTypePass =>
                Text(NobodyInPlaceText, WarSide.Of(Rally.TargetData).Name),
            _ => Text(NobodyText),
        };
        ShowRows();
        Every(1, Refresh);
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);

    /// <summary>What the toggles send is what the rally had, and not what an earlier march window has left.</summary>
    private void InitSoldierExpUI()
    {
        view.m_troop_exp.SetVisible(IsLeader);
        if (!IsLeader)
        {
            // Moves the list's top edge up into the space of the hidden panel. The height is added
            // to the present offset, so a second run on the same window would raise the list
            // twice.
            view.m_sv_list_ListView.Object.Rect()!.OffsetMax += new Vector2(0, view.m_troop_exp.Height);
            return;
        }

        // The chosen types live in the proxy and outlast this window, hence the clearing first.
        // The calls below leave out isReqChange and the rally's id, which the toggle listeners
        // pass.
        Rallies.ClearExpSoldierType();
        foreach (var type in Rally.BaseData.ExpectationTypes)
            Rallies.AddExpSoldierType(type);

        GameToggle[] toggles =
        [
            view.m_img_troop_GameToggle, view.m_img_trooptwo_GameToggle, view.m_img_troopthree_GameToggle,
            view.m_img_troopfour_GameToggle,
        ];
        foreach (var (index, toggle) in toggles.Index())
        {
            var type = (EnumSoldierType)(index + 1);
            // Set before the listener is attached, so that showing the present choice cannot come
            // back as a change by the player. The first toggle stands for type 1, the fourth for
            // type 4.
            toggle.IsOn = Rallies.ExpSoldierTypes.Contains(type);
            toggle.ValueChanged.AddListener(isOn =>
            {
                if (isOn)
                    Rallies.AddExpSoldierType(type, isReqChange: true, (long)Rally.EntityId);
                else
                    Rallies.RemoveExpSoldierType(type, isReqChange: true, (long)Rally.EntityId);
            });
        }
    }

    private void InitTopItem() => view.m_UI_Item_War.Show(m_itemWarData, m_orders);

    /// <summary>
    /// Replaces the fetched rows but draws nothing; ShowRows has to follow before the list
    /// callbacks see them.
    /// </summary>
    private void FetchRows() => m_rallyRows = IsOurs
        ? Rallies.getItemWarDetialDataListType1(m_itemWarData.rallyRid, Rally.IsDefense)
        : Rallies.getItemWarDetialDataListType2(m_itemWarData.rallyRid, Rally.IsDefense);

    /// <summary>The window goes with its rally.</summary>
    private void OnRallyTroopChange()
    {
        // Both lookups must succeed: the rally by its id, then the list entry that holds this very
        // entity. If either finds nothing, there is no entry left to show and the window closes.
        if (Rallies.GetRallyEntityByRid(m_itemWarData.rallyRid, Rally.IsDefense) is not { } news
            || Rallies.GetItemWarDataList().Find(entry => entry.rallyDetailEntity == news) is not { } entry)
        {
            Close();
            return;
        }

        // What its leader asks for does not fold the rows that the player is reading.
        var hasNewWishes = news.BaseData.ExpectationTypes.Count != Rally.BaseData.ExpectationTypes.Count;
        // From here on Rally reads the new entity, so the counts had to be compared before. Going
        // from 2 wished types to 3, for example, redraws the top item and returns with the rows
        // untouched.
        m_itemWarData = entry;
        InitTopItem();
        if (hasNewWishes)
            return;

        FetchRows();
        ShowRows();
    }

    /// <summary>Armies also change unannounced.</summary>
    private void Refresh()
    {
        InitTopItem();
        var rows = RallyRows.Unfold(m_rallyRows);
        // Height and prefab depend on itemType, so the list must be filled again when the sequence
        // of kinds differs, for instance when a row has been added. Otherwise new data in the
        // existing rows is enough.
        if (!rows.Select(row => row.itemType).SequenceEqual(m_itemWarDetialDatas.Select(row => row.itemType)))
        {
            ShowRows();
            return;
        }

        // The list callbacks read this field at each call and capture no list, so they see the new
        // rows as soon as it is assigned. It has to precede ForceRefresh.
        m_itemWarDetialDatas = rows;
        view.m_sv_list_ListView.ForceRefresh();
    }

    private void ShowRows()
    {
        m_itemWarDetialDatas = RallyRows.Unfold(m_rallyRows);
        view.m_lbl_mes_LanguageText.SetVisible(m_itemWarDetialDatas.Count == 0);
        var list = view.m_sv_list_ListView;
        list.Fill(m_itemWarDetialDatas.Count, new ListView.FuncTab
        {
            GetItemSize = item => s_heights[m_itemWarDetialDatas[item.index].itemType],
            GetItemPrefabName = item => list.ItemPrefabDataList[m_itemWarDetialDatas[item.index].itemType],
            ItemEnter = item => ShowRow(item.go!, m_itemWarDetialDatas[item.index]),
        });
    }

    private void ShowRow(SceneObject go, ItemWarDetialData row)
    {
        switch (row.itemType)
        {
            // When the guard fails, no other case takes a closed slot, and the row stays as its
            // prefab has it.
            case ClosedSlotRow when !IsOurs && Rally.ReenforceInfo.Capacity != 0:
                go.ViewAs<UI_Item_WarMemberCantView>().m_lbl_text_LanguageText.Set(FullText);
                break;
            case OpenSlotRow:
                go.ViewAs<UI_Item_WarMemberJoinView>().m_btn_Join_GameButton.OnClick(
                    () => m_orders.JoinOrReinforce(m_itemWarData, isChecked: IsOurs));
                break;
            case ArmyRow:
                ShowArmy(go.ViewAs<UI_Item_WarMemberView>(), row);
                break;
            case ArmyTroopsRow:
                var troops = go.ViewAs<UI_Item_WarMenberDetialView>();
                RallySoldiers.Show([troops.m_UI_head1, troops.m_UI_head2, troops.m_UI_head3, troops.m_UI_head4], row.soldierInfos!);
                break;
            case SummaryRow:
                go.ViewAs<UI_Item_WarTroopView>().Show(row, () => Toggle(row));
                break;
            case SummaryTroopsRow:
                var arms = go.ViewAs<UI_Item_WarMenberDetial_ArmsView>();
                arms.m_lbl_Arms_LanguageText.Set(RallySoldiers.NameOf((EnumSoldierType)row.soldierType));
                RallySoldiers.Show([arms.m_UI_head1, arms.m_UI_head2, arms.m_UI_head3, arms.m_UI_head4], row.soldierInfos!);
                break;
        }
    }

    private void ShowArmy(UI_Item_WarMemberView view, ItemWarDetialData row)
    {
        // Without an army behind the row nothing is bound, neither texts nor buttons.
        if (RallyRows.ArmyOf(row) is not { } army)
            return;

        view.ShowArmy(army, row.isSelected, () => Toggle(row));
        view.ShowState(row, CanSendHome(row));
        view.m_btn_leader_GameButton.SetVisible(row.isCaptain);
        view.m_btn_leader_GameButton.OnClick(() =>
            HelpTip.CreateTip(LeaderTip, view.m_btn_leader_GameButton.Object).SetStyle(HelpTipData.Style.arrowDown).Show());
        // One button has two meanings, chosen when the row is drawn: the leader's click names the
        // player to the server, a member's click recalls an army. Whether it is offered at all
        // comes from CanSendHome through ShowState.
        view.m_btn_back_GameButton.OnOrder(IsLeader ? Kick : Recall);

        void Kick() => Rallies.SendReturnRally((long)army.PlayerId, army.PlayerName);

        // Looks the army up at the time of the click, and does nothing if it is not among the
        // known map objects by then.
        void Recall()
        {
            if (TroopHelp.GetArmyLandObjData((long)army.EntityId) is { } own)
                Proxy<TroopProxy>().Recall(own);
        }
    }

    /// <summary>The leader sends others home, and a member only his own army.</summary>
    private bool CanSendHome(ItemWarDetialData row) => IsOurs && (IsLeader ? !row.isme : row.isme);

    private void Toggle(ItemWarDetialData row)
    {
        // ShowRows unfolds m_rallyRows again, so this flag takes effect because the shown summary
        // or army row is the object that Unfold reads.
        row.isSelected = !row.isSelected;
        ShowRows();
    }
}
