using Google.Protobuf;
using Google.Protobuf.Collections;
using Protomsg;

namespace Client;

/// <summary>
/// Keeps the client's mirror of the world map: takes the server's notices about entities, and announces each as one batch.
/// </summary>
public sealed class LandObjMediator : GameMediator
{
    private readonly SyncBatch m_batch = new();
    private readonly EntitySync m_entities;

    /// <summary>The player's own entities, which stay when the view leaves them.</summary>
    private readonly HashSet<long> m_playerEntityIds = [];

    /// <summary>The allies' cities that the view has left. From then on only the alliance tells of them.</summary>
    private readonly HashSet<long> m_alliesOutOfView = [];

    public LandObjMediator() => m_entities = new EntitySync(m_batch);

    private static LandObjNodeProxy Nodes => Proxy<LandObjNodeProxy>();

    public override void Update() => LandObjFuncSys.Instance.OnUpdate();

    protected override void Listen()
    {
        On([CmdConstant.ReloadGame, CmdConstant.NetWorkReconnecting], Forget);
        On<MsgGS2CLMapDataNotice>(OnMapData);
        On<MsgGS2CLViewMapReply>(OnViewReply);
        On<MsgGS2CLAddSyncEntitieNotice>(OnViewAdd);
        On<MsgGS2CLUpdateSyncEntitieNotice>(OnViewUpdate);
        On<MsgGS2CLRemoveSyncEntitieNotice>(OnViewRemove);
        On<MsgGS2CLAddPlayerEntityNotice>(notice => Add(notice.SyncData, isPlayers: true));
        On<MsgGS2CLPlayerEntityUpdateNotice>(OnPlayerUpdate);
        On<MsgGS2CLRemovePlayerEntityNotice>(OnPlayerRemove);
        OnRaw(CmdConstant.GuideMapObjectInfo, notification => OnGuideObject(notification.Body as SyncEntityData));
        On(CmdConstant.AllianceMemberRemoveEntity, OnMemberLeft);
    }

    private static void OnMapData(MsgGS2CLMapDataNotice notice)
    {
        if (notice.Castle?.Position is not { } position)
        {
            Log.Error("下发主城位置为空！！！");
            return;
        }

        var (player, map) = (Proxy<PlayerProxy>(), Proxy<RssProxy>());
        player.MyCityEntityId = (long)notice.Castle.EntityId;
        player.SetCastlePos(PosHelper.OnMap(position));
        if (notice.CaveData != null)
            map.InitCaveData(notice.CaveData.Bitmap);
        if (notice.VillageData != null)
            map.InitVillageData(notice.VillageData.Bitmap);

        // After a lost link the camera is where it was, and reports nothing until it moves.
        map.ForgetView();
        if (PlayerProxy.LoadCityFinished && WorldMainCamera.Instance is { viewCenter: var centre })
            map.SendMapMove((long)centre.X, (long)centre.Y);
        else
            Send(RssProxy.ViewRequest(position.X, position.Y, isFromAfar: false));
    }

    private static void OnViewReply(MsgGS2CLViewMapReply reply)
    {
        if (reply.Position != null)
            Proxy<RssProxy>().SetMapMoveCenter(PosHelper.ServerPosToClientV2(reply.Position));
    }

    /// <summary>Goes round as a notice of the server, so that all its listeners hear it. A film's marches count as the player's.</summary>
    private static void OnGuideObject(SyncEntityData? entity)
    {
        if (entity == null)
            return;

        IMessage notice = (Nodes.ContainsId((long)entity.EntityId), entity.EntityType == EntityType.KEntityTypeMarch) switch
        {
            (true, true) => new MsgGS2CLPlayerEntityUpdateNotice { SyncData = { entity } },
            (true, false) => new MsgGS2CLUpdateSyncEntitieNotice { SyncData = { entity } },
            (false, true) => new MsgGS2CLAddPlayerEntityNotice { SyncData = { entity } },
            (false, false) => new MsgGS2CLAddSyncEntitieNotice { SyncData = { entity } },
        };
        LandObjSimulator.Post(notice);
    }

    /// <summary>Whether it is a monster that has been beaten or has left, and not one that the view has merely moved away from.</summary>
    private static bool HasVanished(LandObjDataBase removed) =>
        TroopHelp.IsMonsterType(removed.objectType) && Proxy<RssProxy>().IsWithinView(removed.objectPos);

    private void OnViewAdd(MsgGS2CLAddSyncEntitieNotice notice)
    {
        m_batch.Lines.Clear();
        Add(notice.SyncData, isPlayers: false);
    }

    private void Add(RepeatedField<SyncEntityData> entities, bool isPlayers)
    {
        m_batch.Objects.Clear();
        m_batch.BeginChanges();
        var nodes = Nodes;
        foreach (var entity in entities)
        {
            m_entities.Sync(nodes, entity, isAdd: true);
            if (isPlayers)
                m_playerEntityIds.Add((long)entity.EntityId);
            else
                m_alliesOutOfView.Remove((long)entity.EntityId);
            if (nodes.TryGetLandObjDataById((long)entity.EntityId, out var data))
                m_batch.Objects.Add(data);
        }

        m_batch.EndChanges();
        m_batch.AnnounceAdditions();
    }

    private void OnViewUpdate(MsgGS2CLUpdateSyncEntitieNotice notice)
    {
        m_batch.Lines.Clear();
        m_batch.CityOwners.Clear();
        Change(notice.SyncData);
        m_batch.AnnounceUpdates();
    }

    private void OnPlayerUpdate(MsgGS2CLPlayerEntityUpdateNotice notice)
    {
        Change(notice.SyncData);
        m_batch.AnnounceHudsAndTerritories();
        if (notice.SyncData.Any(entity => entity.EntityType == EntityType.KEntityTypeMarch))
            Notify(CmdConstant.OnTroopDataChanged);

        var cities = notice.SyncData.Select(entity => Nodes.GetLandObjDataById<CastleLandObjData>((long)entity.EntityId));
        if (cities.LastOrDefault(each => each != null) is { } city)
            Notify(CmdConstant.CityCitybuffChange, city.PlayerRid);
    }

    private void Change(RepeatedField<SyncEntityData> entities)
    {
        m_batch.BeginChanges();
        var nodes = Nodes;
        foreach (var entity in entities)
            m_entities.Sync(nodes, entity, isAdd: false);
        m_batch.EndChanges();
    }

    private void OnViewRemove(MsgGS2CLRemoveSyncEntitieNotice notice)
    {
        m_batch.BeginRemovals();
        foreach (long id in notice.EntityIds)
        {
            if (m_playerEntityIds.Contains(id))
                continue;
            if (IsAllysCity(id))
                m_alliesOutOfView.Add(id);
            else
                Remove(id);
        }

        m_batch.AnnounceRemovals();
        foreach (var monster in m_batch.Objects.FindAll(HasVanished))
            Notify(CmdConstant.MapMonsterRemove, monster.objectId);
    }

    private void OnPlayerRemove(MsgGS2CLRemovePlayerEntityNotice notice)
    {
        m_batch.BeginRemovals();
        foreach (long id in notice.EntityIds)
        {
            if (!notice.IsOnlyUnmonitor)
                Remove(id);
            m_playerEntityIds.Remove(id);
        }

        m_batch.AnnounceRemovals();
    }

    /// <summary>A city that was kept only because it was an ally's goes with the ally. One in view stays.</summary>
    private void OnMemberLeft(long cityId)
    {
        if (!m_alliesOutOfView.Remove(cityId))
            return;

        m_batch.BeginRemovals();
        Remove(cityId);
        m_batch.AnnounceRemovals();
    }

    /// <summary>The list of members names those who have left until it is asked for again.</summary>
    private static bool IsAllysCity(long id) => Proxy<AllianceProxy>().ContainsCityObjectId(id)
        && Nodes.GetLandObjDataById<CastleLandObjData>(id)?.guildId == Proxy<PlayerProxy>().GuildId;

    private void Remove(long id)
    {
        if (!Nodes.RemoveNode(id, out var data))
            return;

        m_batch.Objects.Add(data);
        if (data.ClaimsLand)
            m_batch.LostTerritories.Add(data);
    }

    /// <summary>The server will describe everything anew. Only the guide's stage stays: the player's city, and its film's fight.</summary>
    private void Forget()
    {
        m_batch.BeginRemovals();
        m_playerEntityIds.Clear();
        m_alliesOutOfView.Clear();
        if (!GuideLimits.KeepsWorld)
        {
            Nodes.Clear();
            return;
        }

        foreach (var data in Nodes.GetLandObjDatas<LandObjDataBase>())
        {
            if (data is CastleLandObjData city && city.PlayerRid == Proxy<PlayerProxy>().Rid)
            {
                m_playerEntityIds.Add(city.objectId);
                continue;
            }

            if (GuideFilm3.IsOnStage(data.objectId))
            {
                if (data is ArmyLandObjData)
                    m_playerEntityIds.Add(data.objectId);
                continue;
            }

            LandObjNodeProxy.DestroySceneObject(data);
            Nodes.RemoveNode(data.objectId, out _);
        }
    }
}
