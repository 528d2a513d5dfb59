/*
 * Draws one rally as a row of the list of wars or as the head of its details. Show fills
 * everything and passes taps on to RallyOrders; RefreshItemView rewrites only the state, the time
 * left and the progress bar, so it can be repeated cheaply. The side named My is the alliance's,
 * whether it attacks or is attacked. The entry is also written to: Show can set Involveme, and
 * RefreshItemView sets rallyTroopType. IsWarDetialUI has to be set before Show, which reads it.
 */
using Protomsg;
using static Protomsg.GuildMarchStatus;

namespace Client;

/// <summary>A rally: its two sides, how far it has come, its soldiers, and what the player can do about it.</summary>
public partial class UI_Item_War_SubView
{
    private const int JoinText = 730026, DisbandText = 730296, CountText = 730290, BattleText = 732063, WantedText = 200124;
    private const string OwnRallyPlate = "ui_alliance[pl_bg15]", EnemyRallyPlate = "ui_alliance[pl_bg15_01]";

    /// <summary>It heads the details of its rally.</summary>
    public bool IsWarDetialUI;

    private string m_expSoldierStr = "";

    /// <summary>
    /// The order follows the soldier types, with index 0 for type 1; UpdateExpSoldier relies on it.
    /// </summary>
    private GameButton[] KindIcons =>
        [m_img_troop_GameButton, m_img_trooptwo_GameButton, m_img_troopthree_GameButton, m_img_troopfour_GameButton];

    /// <summary>A rally without a target leaves the row as it was.</summary>
    public void Show(ItemWarData entry, RallyOrders orders)
    {
        var rally = entry.rallyDetailEntity;
        if (rally.TargetData is not { } target)
            return;

        var isOurs = entry.detialType == DetialType.rallyDetail;
        m_UI_Item_WarTargetMy.ShowDistanceTo(rally.CurPos, isShown: !entry.Isme);
        if (isOurs)
        {
            SetNameSelf(WarSide.Tagged(rally.GuildShortName, rally.PlayerName));
            m_UI_Item_WarTargetMy.ShowPlayer(rally.Head);
        }
        else
        {
            var attacked = WarSide.Of(target);
            // WarRow counts the player in only where a castle is defended; this covers the other
            // targets too. It has to come before RefreshReinforceCountView, which hides the join
            // button by Involveme.
            entry.Involveme |= rally.ReenforceInfo.Reenforces.Any(army => (long)army.PlayerId == Proxy<PlayerProxy>().Rid);
            SetNameSelf(WarSide.Tagged(target.GuildShortName, attacked.Name));
            m_UI_Item_WarTargetMy.Show(attacked, target.Head);
        }

        m_UI_Item_WarTargetMy.LinkTo(isOurs ? rally.CurPos : target.Position, orders.GoTo);
        m_UI_Item_WarTarget.LinkTo(isOurs ? target.Position : rally.CurPos, orders.GoTo);
        SetArrowRight(isOurs);
        RefreshTargetIcon(entry);
        RefreshReinforceCountView(entry);
        UpdateExpSoldier(entry);
        RefreshItemView(entry);

        // From the list, joining first goes through the questions about war fever and the shield;
        // from the details it skips them.
        m_btn_add_GameButton.OnClick(() => orders.JoinOrReinforce(entry, isChecked: !IsWarDetialUI));
        m_btn_delete_GameButton.OnClick(orders.Disband);
    }

    /// <summary>What changes by the second.</summary>
    public void RefreshItemView(ItemWarData entry)
    {
        var (rally, isEnemy) = (entry.rallyDetailEntity, entry.detialType == DetialType.rallyedDetail);
        var march = rally.BaseData;
        var left = march.EndMarchTime - ServerNow;
        // Once the end has passed, the latest estimated arrival counts instead. With an end of
        // 1000, estimates of 1005 and 1030 and a time of 1010, 20 seconds are left; without armies
        // it is 0.
        if (left <= 0)
            left = rally.ReenforceInfo.Reenforces.Select(army => army.EstimateArrivedTime - ServerNow).DefaultIfEmpty().Max();

        // A status not listed here is shown as a battle.
        var (state, text, fill) = march.Status switch
        {
            KGuildMarchStatusBuildUp => (RallyTroopType.ready, isEnemy ? 200091 : 730288, RS.GameSlider_green),
            KGuildMarchStatusWaitArrival => (RallyTroopType.wait, isEnemy ? 200092 : 200090, RS.GameSlider_green),
            KGuildMarchStatusMoving => (RallyTroopType.March, isEnemy ? 200093 : 730289, RS.GameSlider_yellow),
            _ => (RallyTroopType.battle, BattleText, RS.GameSlider_red),
        };
        entry.rallyTroopType = state;
        m_lbl_armystate_LanguageText.text = state == RallyTroopType.battle ? Text(text) : RallyClock.TextWith(text, left);
        ClientUtils.LoadSprite(m_img_Fill_PolygonImage, fill);

        // A battle shows a full bar, 1 of 1. Otherwise the bar holds the seconds since the start,
        // such as 90 of 300 at 1090 for a march from 1000 to 1300. The length is at least 1, so
        // equal times do not make an empty range.
        var (start, length) = state == RallyTroopType.battle
            ? (ServerNow - 1, 1)
            : (march.StartMarchTime, Math.Max(1, march.EndMarchTime - march.StartMarchTime));
        (m_pb_ready_GameSlider.MinValue, m_pb_ready_GameSlider.MaxValue) = (0, length);
        m_pb_ready_GameSlider.Value = ServerNow - start;
    }

    /// <summary>The other side.</summary>
    public void RefreshTargetIcon(ItemWarData entry)
    {
        var rally = entry.rallyDetailEntity;
        if (entry.detialType == DetialType.rallyedDetail)
        {
            SetNameTarget(WarSide.Tagged(rally.GuildShortName, rally.PlayerName));
            m_UI_Item_WarTarget.ShowPlayer(rally.Head);
            ClientUtils.LoadSprite(m_btn_bg_PolygonImage, EnemyRallyPlate);
            return;
        }

        // From here on the target must not be null; Show has already returned if it is.
        var target = WarSide.Of(rally.TargetData);
        SetNameTarget(WarSide.Tagged(rally.TargetData.GuildShortName, target.Name));
        m_UI_Item_WarTarget.Show(target, rally.TargetData.Head);
        ClientUtils.LoadSprite(m_btn_bg_PolygonImage, OwnRallyPlate);
    }

    /// <summary>The kinds of soldiers that the leader asks for. In the details he chooses them himself.</summary>
    public void UpdateExpSoldier(ItemWarData entry)
    {
        var rally = entry.rallyDetailEntity;
        m_pl_troop.SetVisible(IsWarDetialUI ? (long)rally.PlayerId != Proxy<PlayerProxy>().Rid : !rally.IsDefense);
        m_expSoldierStr = string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, rally.BaseData.ExpectationTypes.Select(type => Text(RallySoldiers.NameOf(type))));
        foreach (var (index, icon) in KindIcons.Index())
        {
            icon.SetVisible(rally.BaseData.ExpectationTypes.Contains((EnumSoldierType)(index + 1)));
            // The handler reads the field at the tap, not now, so the tip names the kinds of the
            // latest update.
            icon.OnClick(() =>
                HelpTip.CreateTip(Text(WantedText, m_expSoldierStr), icon.Object).SetStyle(HelpTipData.Style.arrowDown).Show());
        }
    }

    public void SetNameSelf(string name) => m_lbl_nameSelf_LanguageText.text = name;

    public void SetNameTarget(string name) => m_lbl_nameTarget_LanguageText.text = name;

    public void SetArmyCount(string count) => m_lbl_armyCount_LanguageText.text = count;

    public void SetArrowRight(bool isRight)
    {
        m_pl_arrow.Object.LocalAngles = new Vector3(0, 0, isRight ? 0 : 180);
        m_UI_10021.SetVisible(isRight);
        m_UI_10021_1.SetVisible(!isRight);
    }

    public void OnClick(Action? action) => m_btn_bg_GameButton.OnClick(action);

    /// <summary>The soldiers against the room, and the one button that the player has, if any.</summary>
    private void RefreshReinforceCountView(ItemWarData entry)
    {
        var rally = entry.rallyDetailEntity;
        var (count, capacity) = (rally.ReenforceInfo.Reenforces.Sum(RallyTroopsProxy.GetReinforceArmyCount), rally.ReenforceInfo.Capacity);
        SetArmyCount(Text(CountText, ClientUtils.FormatComma(count), ClientUtils.FormatComma(capacity)));

        // Isme alone is not enough: on a defence it means that the player's own city is attacked,
        // and there he has no rally to disband.
        var isLeader = entry is { Isme: true, detialType: DetialType.rallyDetail };
        // While a rally of the alliance waits for its last arrivals nobody can join, which matches
        // the closed slot in WarRows.
        var isOpen = entry.detialType == DetialType.rallyedDetail || rally.BaseData.Status != KGuildMarchStatusWaitArrival;
        // A capacity of 0 never offers the button, since no count is below it.
        var canJoin = isOpen && !entry.Isme && !entry.Involveme && count < capacity;
        m_btn_delete_GameButton.SetVisible(isLeader);
        m_btn_add_GameButton.SetVisible(canJoin);
        // Both buttons share this label. They cannot show together, because canJoin rules out Isme
        // and isLeader needs it.
        m_lbl_join_LanguageText.SetVisible(isLeader || canJoin);
        m_lbl_join_LanguageText.Set(isLeader ? DisbandText : JoinText);
    }
}
