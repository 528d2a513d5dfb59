namespace Client;

/// <summary>Takes the player's orders on a target through their checks, and opens the window that chooses or composes the march.</summary>
public sealed class FightHelper : TSingleton<FightHelper>
{
    private const int NoTip = -1;
    private const int NoFreeSlot = 200107;
    private const int NoFreeHero = 200007;
    private const int EasiestFight = 200053;
    private const int NoRoomForReinforcements = 730275;

    /// <summary>What the last new march is meant for.</summary>
    private object? m_wanted;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private static RallyTroopsProxy Rallies => Proxy<RallyTroopsProxy>();

    private static bool IsInCity => FindMediator<GlobalViewLevelMediator>()?.IsInCity() == true;

    /// <param name="objectId">The target.</param>
    /// <param name="isFromCity">Only a new march is meant.</param>
    public void Attack(long objectId, bool isFromCity = false)
    {
        if (OrderChecks.RefusedByLevel(objectId) || OrderChecks.RefusedByShield(objectId)
            || !CheckStronghold(objectId, OpenPanelType.None))
            return;

        // Made before the questions, which are about whoever is there now.
        var order = new OpenPanelData(objectId, OpenPanelType.Common) { IsFromCity = isFromCity };
        if (Rallies.IsWasFever(objectId, OpenPanelType.Common, () => CheckTroopAttack(order)))
            CheckTroopAttack(order);
    }

    public void CheckTroopAttack(OpenPanelData order) => UnlessShielded(order.id, () => ShowCommonMainTroopsPanel(order));

    public void ShowCommonMainTroopsPanel(OpenPanelData order)
    {
        if (order.IsFromCity)
            OpenCreateArmyPanel(order);
        else
            ChooseMarch(order);
    }

    public void Gather(long objectId) => ChooseMarch(new OpenPanelData(objectId, OpenPanelType.Common));

    public void AttackMonster(long objectId) => ChooseMarch(new OpenPanelData(objectId, OpenPanelType.Common));

    /// <param name="pos">In client units.</param>
    public void MarchToSpace(Vector2 pos)
    {
        Marches.SetTroopMoveSpacePos(pos);
        ChooseMarch(new OpenPanelData(0, OpenPanelType.Common) { pos = pos });
    }

    /// <summary>Starts a rally.</summary>
    public void Concentrate(long objectId)
    {
        if (OrderChecks.RefusedByShield(objectId) || !CheckStronghold(objectId, OpenPanelType.None))
            return;

        if (Rallies.IsRallyTroopHaveMe() || Rallies.CheckIsMyGuildRally(objectId))
        {
            Tip.CreateTip(Rallies.IsRallyTroopHaveMe() ? 730328 : 730261, Tip.TipStyle.Middle).Show();
            return;
        }

        var target = TroopHelp.GetLandObjData(objectId);
        if (target != null && !Rallies.isRally(TroopDataHelp.GetPlayerRid(target), objectId, RallyUnlessShielded))
            return;

        if (target?.objectType is RssType.BarbarianCitadel or RssType.SummonAttackMonster or RssType.SummonConcentrateMonster)
            OnCreateRally(objectId);
        else
            RallyUnlessShielded();

        void RallyUnlessShielded() => UnlessShielded(objectId, () => OnCreateRally(objectId));
    }

    public void OnCreateRally(long objectId) => ChooseMarch(new OpenPanelData(objectId, OpenPanelType.CreateRally));

    /// <param name="objectId">The rally's march.</param>
    /// <param name="jonRid">Its leader.</param>
    public void JoinRally(long objectId, long jonRid)
    {
        if (!CheckStronghold(objectId, OpenPanelType.None) || Rallies.GetRallyDetailEntity(jonRid) is not { BaseData: { } march } rally)
            return;

        var room = (rally.ReenforceInfo?.Capacity ?? 0) - Rallies.GetRallyArmyCount(jonRid, rally.IsDefense);
        var pos = new Vector2(rally.CurPos?.X ?? 0, rally.CurPos?.Y ?? 0);
        Join(objectId, jonRid, pos, room, march.EndMarchTime - march.StartMarchTime);
    }

    public void JoinRally(long objectId, long jonRid, float serverUnitX, float serverUnitY, long rallyTroopNum, long timespan)
    {
        if (CheckStronghold(objectId, OpenPanelType.None))
            Join(objectId, jonRid, new Vector2(serverUnitX, serverUnitY), rallyTroopNum, timespan);
    }

    /// <summary>Reinforces with a march of the player's choice.</summary>
    /// <param name="objectId">The target.</param>
    /// <param name="rallyRid">The leader of the rally that is reinforced; 0 without one.</param>
    /// <param name="rallyObjectIndex">The target again.</param>
    /// <param name="serverUnitX">Where it is; 0 if the map knows.</param>
    /// <param name="serverUnitY">The same.</param>
    /// <param name="isAllianceBulid">Whether it is a building of the alliance.</param>
    /// <param name="room">For how many soldiers it has room; null if that is not known.</param>
    public void Reinfore(
        long objectId, long rallyRid, long rallyObjectIndex, float serverUnitX = 0, float serverUnitY = 0, bool isAllianceBulid = false,
        long? room = null)
    {
        if (!CheckStronghold(objectId, OpenPanelType.Reinfore) || RefusedAsFull(room))
            return;

        ChooseMarch(
            Reinforcing(objectId, rallyRid, rallyObjectIndex, new Vector2(serverUnitX, serverUnitY), isAllianceBulid, room ?? 0));
    }

    /// <summary>Reinforces with a new march.</summary>
    public void ReinforeTroop(long objectId, long room)
    {
        if (!RefusedAsFull(room))
            OpenCreateArmyPanel(Reinforcing(objectId, 0, objectId, default, isBuilding: false, room));
    }

    /// <summary>Sends builders to the place, in client units, of a new alliance building.</summary>
    public void ReinforeGuild(
        long objectId, int nCfgID, float buildModelPosX, float buildModelPosY, long rallyRid, long rallyTroopNum, SceneObject? modelObj)
    {
        var data = Reinforcing(objectId, rallyRid, 0, default, true, rallyTroopNum);
        (data.type, data.guildBuildingCfgID, data.showObj) = (OpenPanelType.GuildBuilding, nCfgID, modelObj);
        data.pos = new Vector2(buildModelPosX, buildModelPosY);
        ChooseMarch(data);
    }

    /// <summary>Opens the garrison of a building.</summary>
    public void Reinforce(LandObjDataBase building)
    {
        if (CheckStronghold(building.objectId, OpenPanelType.Reinfore))
            UI.s_AllianceBuild.Show(building);
    }

    public void Scout(float worldPosX, float worldPosY, long objectId) =>
        Proxy<ScoutProxy>().CheckScoutCondition(objectId, () => Scout(new Vector2(worldPosX, worldPosY), objectId));

    /// <summary>Without the scouts' checks.</summary>
    public void Scout(Vector2 worldPos, long objectId) =>
        UI.s_scoutSelectMenu.Show(new ScoutSelectParam { pos = worldPos, targetIndex = objectId });

    public void OpenCreateArmyPanel(long objectId) => OpenCreateArmyPanel(new OpenPanelData(objectId, OpenPanelType.Common));

    /// <summary>
    /// Opens the window of a new march, after the answer to the one before it, unless the player has chosen another target, opened a window or
    /// gone into the city meanwhile.
    /// </summary>
    public void OpenCreateArmyPanel(OpenPanelData openPanelData)
    {
        Marches.Departure.InTurn(Open, Want(openPanelData));

        void Open()
        {
            if (!Marches.GetIsCityCreateTroop())
                Tip.CreateTip(NoFreeSlot).Show();
            else if (AvailableHelp.GetAvailableHero(openPanelData.ExpeditionTroopIndex) is not { Count: > 0 })
                Tip.CreateTip(NoFreeHero).Show();
            else
                UI.s_createAnmy.Show(openPanelData);
        }
    }

    /// <summary>
    /// The player wants a new march for this. The result tells later whether he still does: he has chosen no other target, opened no window and
    /// not gone into the city since.
    /// </summary>
    internal Func<bool> Want(object target)
    {
        m_wanted = target;
        var (isInWindow, isInCity) = (MessagePlace.IsWindowOpen, IsInCity);
        return () => m_wanted == target && (isInWindow || !MessagePlace.IsWindowOpen) && (isInCity || !IsInCity);
    }

    /// <summary>The target that the player has chosen last, if it is this one. The view may have left it since.</summary>
    internal LandObjDataBase? FindChosen(long id) =>
        m_wanted is OpenPanelData { Target: { } target } && target.objectId == id ? target : null;

    /// <summary>The same as <see cref="IsHolylandCanAttack"/>, but a refusal is shown to the player.</summary>
    public bool CheckStronghold(long objectId, OpenPanelType type)
    {
        var isAllowed = IsHolylandCanAttack(objectId, out var tip, type);
        if (!isAllowed)
            Tip.CreateTip(tip, Tip.TipStyle.Middle).Show();
        return isAllowed;
    }

    /// <summary>The rules for passes, holy places and alliance buildings; any other target passes.</summary>
    public bool IsHolylandCanAttack(long objectId, out int tipValue, OpenPanelType type = OpenPanelType.None)
    {
        tipValue = TroopHelp.GetLandObjData(objectId) switch
        {
            { objectType: RssType.CheckPoint or RssType.HolyLand } stronghold => RefusalAtStronghold(stronghold, type),
            { } building when TroopHelp.IsAttackGuildType(building.objectType) => RefusalAtBuilding(building),
            _ => NoTip,
        };
        return tipValue == NoTip;
    }

    public bool IsStrongHolyCanProtecting(LandObjDataBase data) =>
        data is not HolyLandObjData { holyLandStatus: HolyLandObjData.NeverTaken or HolyLandObjData.Contested };

    /// <summary>Whether a side of a stronghold's square borders on the alliance's land. A corner is not enough.</summary>
    public bool IsStrongHoldConnectGuildArea(float posX, float posY, int strongHoldDataId, long guildId, RssType type)
    {
        var level = Data.Find<TempleDefine>(strongHoldDataId)?.level ?? 0;
        var half = (TroopHelp.GroundOf(type, level)?.territory_area ?? 0) / 2;
        var (column, row) = ((int)posX / TerritoryRules.CellSize, (int)posY / TerritoryRules.CellSize);
        for (var along = -half; along <= half; along++)
        {
            if (IsHeld(along, half + 1) || IsHeld(along, -half - 1) || IsHeld(half + 1, along) || IsHeld(-half - 1, along))
                return true;
        }

        return false;

        bool IsHeld(int across, int up) => Proxy<TerritoryProxy>().IsTerritoryPosInGuildArea(row + up, column + across, guildId);
    }

    /// <summary>The text id that judges a fight, from an easy victory to a certain defeat.</summary>
    public int GetFightingDifficultTip(long soliderPow, long targetPow)
    {
        var config = Data.Config;
        int[] thousandths = [config.battleRecommend1, config.battleRecommend2, config.battleRecommend3, config.battleRecommend4];
        return EasiestFight + thousandths.TakeWhile(needed => targetPow * needed > soliderPow * 1000).Count();
    }

    /// <summary>The fight is at least even.</summary>
    public bool IsStrongThanTarget(long soliderPow, long targetPow) => soliderPow * 1000 >= targetPow * Data.Config.battleRecommend3;

    /// <summary>Caravans take slots too: with all taken and no march out, nobody is left to choose.</summary>
    private void ChooseMarch(OpenPanelData data)
    {
        m_wanted = data;
        if (Marches.GetIsCityCreateTroop() || Marches.GetPlayerArmys().Count > 0)
        {
            UI.s_createMainTroops.Show(data);
            return;
        }

        Tip.CreateTip(NoFreeSlot).Show();
        CoreUtils.assetService.Destroy(data.TakeModel());
    }

    private static void UnlessShielded(long objectId, Action next)
    {
        if (OrderChecks.ApproveAttack(objectId, next))
            next();
    }

    /// <summary>True, after telling the player, if no room is left: to the windows that follow, 0 would mean no limit.</summary>
    private static bool RefusedAsFull(long? room)
    {
        if (room < 1)
            Tip.CreateTip(NoRoomForReinforcements, Tip.TipStyle.Middle).Show();
        return room < 1;
    }

    private void Join(long objectId, long leader, Vector2 serverPos, long room, long seconds)
    {
        if (RefusedAsFull(room))
            return;

        ChooseMarch(new OpenPanelData(objectId, OpenPanelType.JoinRally)
        {
            jonRid = leader, pos = PosHelper.ServerUnitToClientUnit_Vec2(serverPos), rallyTroopNum = room, joinRallyTimes = seconds,
        });
    }

    private static OpenPanelData Reinforcing(long objectId, long rallyRid, long reinforced, Vector2 serverPos, bool isBuilding, long room)
    {
        var data = new OpenPanelData(objectId, OpenPanelType.Reinfore)
        {
            reinforceObjectIndex = reinforced, isAllianceBulid = isBuilding, rallyTroopNum = room,
        };
        if (serverPos is { X: not 0, Y: not 0 })
            data.pos = PosHelper.ServerUnitToClientUnit_Vec2(serverPos);
        if (rallyRid != 0)
            data.SetData(rallyRid, objectId);
        return data;
    }

    private static int RefusalAtBuilding(LandObjDataBase building)
    {
        if (!Proxy<AllianceProxy>().HasJoinGuild())
            return 732029;
        return MarchTargets.IsInReach(building.objectPos) ? NoTip : 730263;
    }

    private int RefusalAtStronghold(LandObjDataBase stronghold, OpenPanelType type)
    {
        var isReinforcing = type == OpenPanelType.Reinfore;
        if (!isReinforcing && IsStrongHolyCanProtecting(stronghold))
            return 730264;
        if (!Proxy<AllianceProxy>().HasJoinGuild())
            return 500800;

        var (pos, configId) = (stronghold.objectPos, stronghold.ConfigId);
        return isReinforcing || IsStrongHoldConnectGuildArea(pos.X, pos.Y, configId, Proxy<PlayerProxy>().GuildId, stronghold.objectType)
            ? NoTip
            : 732028;
    }
}
