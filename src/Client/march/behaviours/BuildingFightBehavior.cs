namespace Client;

/// <summary>Switches the signs of a fight on and off over whatever does not move: cities, mines, forts and holy places.</summary>
public sealed class BuildingFightBehavior : Behavior
{
    private LandObjDataBase m_building = null!;

    /// <summary>A resource point names its gatherer as its owner, and the music is that march's.</summary>
    private bool IsOwn => m_building is IEntityOwnerData owner and not RssCollectLandObjData && owner.PlayerRid == Proxy<PlayerProxy>().Rid;

    public override bool Init(long id) => (m_building = TroopHelp.GetLandObjData(id)!) != null;

    public override void OnFIGHT()
    {
        Notify(CmdConstant.MapCreateBuildingFightHud, m_building.objectId);
        if (IsOwn)
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpStart);
    }

    public override void OnIDLE()
    {
        var id = m_building.objectId;
        Notify(CmdConstant.MapRemoveBuildingFightHud, id);
        Notify(CmdConstant.MapStopShottTextHud, id);
        Map.BattleUIHandler?.Remove(id);
        Map.BattleBuffHandler?.ClearBuff(id);
        if (m_building is IEntityOwnerData owner)
            Log.Info($"BuildingFightBehavior OnIDlE ===buildingId: {id}, rid: {owner.PlayerRid},name: {owner.PlayerName}, "
                + $"time: {Time.RealNow}");
        if (IsOwn && !Formations.CheckHaveTroopAtkMe())
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpEnd);
    }
}
