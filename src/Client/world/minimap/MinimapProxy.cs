namespace Client;

/// <summary>The places that the minimap and the far view mark for the player's alliance, in client units of the scene.</summary>
public sealed class MinimapProxy : GameProxy
{
    /// <summary>The members' cities, by player.</summary>
    public readonly Dictionary<long, Vector3> MemberPos = [];

    /// <summary>The resource centres that the client knows, by entity.</summary>
    public readonly Dictionary<long, Vector3> AllianceBuildingPos = [];

    public override void OnRegister() => Log.Info(" MinimapProxy register");

    public override void OnRemove() => Log.Info(" MinimapProxy remove");

    public void UpdateMemberPos(long playerId, Vector3 pos)
    {
        MemberPos[playerId] = pos;
        Notify(CmdConstant.RefreshGuildMemberPosView);
    }

    public void RemoveMemberPos(long playerId)
    {
        MemberPos.Remove(playerId);
        Notify(CmdConstant.DeleteMiniMapGuildMemberPos, playerId);
    }

    public void UpdateAllianceResCenter(long objectId, Vector3 pos)
    {
        AllianceBuildingPos[objectId] = pos;
        Notify(CmdConstant.RefreshGuildResCenterPosView);
    }

    public void RemoveAllianceResCenter(long objectId)
    {
        AllianceBuildingPos.Remove(objectId);
        Notify(CmdConstant.RefreshGuildResCenterPosView);
    }
}
