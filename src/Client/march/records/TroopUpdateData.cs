// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <inheritdoc cref="ITroopUpdateData"/>
public sealed class TroopUpdateData : ITroopUpdateData
{
    /// <summary>
    /// Remembers which stub lines were drawn. The four AOI methods at the end only pass their calls
    /// on to it.
    /// </summary>
    private readonly RecordLineStubs m_stubs = new();

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    public void ClearData() => m_stubs.Clear();

    /// <summary>
    /// The target id is not read: MarchMoves gets the army alone, so whatever it shows has to come
    /// from the army's own data.
    /// </summary>
    public void UpdateAttackTargetId(long id, long targetId)
    {
        if (TroopHelp.GetArmyLandObjData(id) is { } army)
            MarchMoves.ShowFight(army);
    }

    public void UpdateMovePath(MapObjectInfo info)
    {
        if (TroopHelp.GetArmyLandObjData(info.objectId) is not { } army)
            return;

        // Comes before the check of the path, so an army that already has a body loses its
        // first-time mark even if no path was sent.
        if (army.gameobject.Exists())
            army.isCreate = false;
        if (info.objectPath == null)
            return;

        // The old points go first, since AddRange would append to them. The move index is asked
        // for only when the new path is complete, and the army is given to AutoMoveMgr last.
        army.ClearMovePath();
        army.movePath.AddRange(info.objectPath.Select(PosHelper.ServerPosToClientV2));
        army.autoMoveIndex = army.GetMoveIndex();
        AutoMoveMgr.Instance.Insert(army);
    }

    public void ClearMovePath(long id) => TroopHelp.GetArmyLandObjData(id)?.ClearMovePath();

    /// <summary>
    /// Empty because UpdateDataMgr.UpdateHp skips marches and sends other kinds to the monsters or
    /// the buildings, so it doesn't call this.
    /// </summary>
    public void UpdateHp(long id, int hp)
    {
    }

    /// <summary>Each new buff is named; of those that have an effect, the first is shown.</summary>
    public void UpdateBuff(long id, List<BattleBuffDetail> buffs)
    {
        if (TroopHelp.GetArmyLandObjData(id) == null)
            return;

        foreach (var buff in buffs.Where(buff => buff.isNew))
            Map.BattleUIHandler?.PushBattleBuff(id, (int)buff.buffId);
        // A buff without a define, or with an empty showEffect, is passed over. If none is left,
        // the effect shown before is cleared.
        if (buffs.Find(buff => Data.Find<SkillStatusDefine>((int)buff.buffId) is { showEffect.Length: > 0 }) is { } shown)
            Map.BattleUIHandler?.SetBattleUIData(id, BattleUIType.BattleUI_BuffSkill, shown.buffId, 0);
        else
            Map.BattleBuffHandler?.ClearBuff(id);
    }

    public void UpdateCollectRuneTime(long id, long time)
    {
        if (Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id) is not { } record)
            return;

        // IsCollectRune still holds the former state here, so only a change is announced. With the
        // flag off, a time of 500 creates the bar; a later 700 does nothing; a 0 then removes it.
        if (record.IsCollectRune ? time == 0 : time > 0)
            Notify(record.IsCollectRune ? CmdConstant.MapRemoveRuneGatherHud : CmdConstant.MapCreateRuneGatherHud, id);
        // Must follow the notification, which is chosen by the old value.
        record.IsCollectRune = time > 0;
    }

    public void UpdateTroopSoldiers(long id, Dictionary<long, SoldierInfo> soldiers)
    {
        if (TroopHelp.GetArmyLandObjData(id) is not { } army)
            return;

        // The text is kept in the army as well as given to the formation, so that both describe
        // the same soldiers.
        army.des = SquareHelper.Instance.GetMapCreateTroopDes(army.mainHeroId, army.deputyHeroId, soldiers, ENMU_FORMATION_TYPE.RALLY);
        Map.TroopMgr?.SetFormationInfo(id, army.des);
    }

    public void UpdateGuildAddName(long id)
    {
        if (TroopHelp.GetArmyLandObjData(id) != null)
            Notify(CmdConstant.MapUpdateGuildAddName);
    }

    public void UpdateAttackCount(long id, int count) => Map.BattleUIHandler?.SetBattleUIData(id, BattleUIType.BattleUI_Attack, count, 0);

    public void UpdateHeroLevel(long id, int heroId)
    {
        // The effect plays only if the hero that rose is the main hero. A missing army compares as
        // null, which equals no hero id.
        if (TroopHelp.GetArmyLandObjData(id)?.mainHeroId == heroId)
            Troop.SetHeroLevelUpEffectiveS(Map.TroopMgr?.GetTroop(id), "");
    }

    public void CheckAngerMax(long id)
    {
        // Only an army at full strength is announced: 50000 of 50000 passes, 49999 doesn't.
        if (TroopHelp.GetArmyLandObjData(id) is { } army && army.armyCount >= army.armyCountMax)
            Notify(CmdConstant.MapObjectCheckAnger, army);
    }

    /// <summary>
    /// The id is that of the target, at which the stubs of its marches are drawn.
    /// </summary>
    public void SetAOITroopLines(long id) => m_stubs.Draw(id);

    /// <summary>
    /// Here the id is that of a single march, whose stub goes because the march itself is now known
    /// to the map.
    /// </summary>
    public void UpdateAOITroopLines(long id) => m_stubs.RemoveOfMarch(id);

    public void UpdateAOITroopLinesColor() => m_stubs.Recolour();

    /// <summary>
    /// Takes a target again, and removes the stubs of all marches noted for it.
    /// </summary>
    public void DeleteAOITroopLines(long id) => m_stubs.RemoveOfTarget(id);
}
