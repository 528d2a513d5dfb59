using Protomsg;

namespace Client;

/// <summary>What the list of wars and the details of a rally can be told to do. Whatever leads to the map closes them.</summary>
public sealed class RallyOrders
{
    private const int DisbandQuestion = 730298, DisbandFightQuestion = 3348032, YesText = 300014, NoText = 300013, ClosedTargetText = 730371;

    private static RallyTroopsProxy Rallies => Proxy<RallyTroopsProxy>();

    /// <summary>The player's own rally fights a fort, so no action points come back.</summary>
    private static bool HasSpentPoints => Rallies.GetRallyDetailEntity(Proxy<PlayerProxy>().Rid) is
        { BaseData.Status: GuildMarchStatus.KGuildMarchStatusBattle, TargetData.Type: EntityType.KEntityTypeBarbarianFort };

    /// <summary>Whether the target of an enemy's rally can take nobody in.</summary>
    public static bool IsClosed(ItemWarData entry) =>
        entry.detialType == DetialType.rallyedDetail && entry.rallyDetailEntity.ReenforceInfo.Capacity == 0;

    public static void TellClosed() => Tip.CreateTip(ClosedTargetText, Tip.TipStyle.Middle).Show();

    public static void CloseWindows()
    {
        UI.s_warDetial.Close();
        UI.s_AlianceWar.Close();
        UI.s_AllianceMain.Close();
    }

    /// <param name="entry">The rally.</param>
    /// <param name="isChecked">Asks first about war fever and the peace shield.</param>
    public void JoinOrReinforce(ItemWarData entry, bool isChecked)
    {
        if (IsClosed(entry))
        {
            TellClosed();
            return;
        }

        var id = (long)entry.rallyDetailEntity.ReenforceInfo.EntityId;
        if (!isChecked || IsHarmless(entry)
            || (Rallies.IsWarFever_OnJoin(id, Go, entry.rallyDetailEntity.TargetData) && Rallies.IsLowLevelPeaceBuff(id, Go)))
            Go();

        void Go()
        {
            CloseWindows();
            if (entry.detialType == DetialType.rallyDetail)
                Rallies.SendJoinOrReinforce(entry);
            else
                Reinforce(entry);
        }
    }

    public void Disband() => Alert.CreateAlert(HasSpentPoints ? DisbandFightQuestion : DisbandQuestion)
        .SetRightButton(null, Text(NoText))
        .SetLeftButton(Rallies.SendDisbandRally, Text(YesText))
        .SetDestructive().SetSubject(nameof(Disband))
        .Show();

    /// <summary>To a place in client units.</summary>
    public void GoTo(Vector2 place)
    {
        Notify(CmdConstant.MoveToPos, place);
        CloseWindows();
    }

    private static bool IsHarmless(ItemWarData entry) =>
        entry.detialType == DetialType.rallyDetail && RallyChecks.IsNobodys(entry.rallyDetailEntity.TargetData);

    private static void Reinforce(ItemWarData entry)
    {
        var (rally, target) = (entry.rallyDetailEntity, entry.rallyDetailEntity.TargetData);
        var room = rally.ReenforceInfo.Capacity - Rallies.GetRallyArmyCount(entry.rallyRid, rally.IsDefense);
        var id = (long)target.EntityId;
        FightHelper.Instance.Reinfore(
            id, entry.rallyRid, id, target.Position?.X ?? 0, target.Position?.Y ?? 0, isAllianceBulid: false, room);
    }
}
