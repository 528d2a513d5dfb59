// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>The buffs of what only the record store holds.</summary>
internal static class RecordFights
{
    private const int LevelsOfSkill = 100;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    /// <summary>The entry of the record store, unless a formation stands for it.</summary>
    public static MapObjectInfoEntity? RecordOf(long id) =>
        Map.TroopMgr?.IsContainTroop(id) == true ? null : Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id);

    /// <summary>Names the new ones, and shows the effect of the last passive one, or else of the first.</summary>
    public static void ShowBuffs(MapObjectInfoEntity? record)
    {
        if (record == null)
            return;

        var shown = 0;
        foreach (var buff in record.battleBuff ?? [])
        {
            if (Data.Find<SkillStatusDefine>((int)buff.buffId) is not { } status)
                continue;

            if (Data.Find<SkillsDefine>((status.type * LevelsOfSkill) + status.level) is { } skill
                && (skill.action_type == 0 || shown == 0))
                shown = status.id;
            if (buff.isNew)
                Map.BattleUIHandler?.PushBattleBuff(record.objectId, status.id);
        }

        if (shown == 0)
            Map.BattleBuffHandler?.ClearBuff(record.objectId);
        else if (record.gameobject.OrNull() is { } body)
            Map.BattleBuffHandler?.CreateBuffGo(record.objectId, shown, body);
    }
}
