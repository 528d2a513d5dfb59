namespace Client;

/// <summary>The buffs of a monster or building of the record store.</summary>
internal static class RecordBuffs
{
    private const int LevelsOfSkill = 100;

    /// <summary>Names the new ones, and shows the effect of the last passive one, or else of the first.</summary>
    public static void Show(MapObjectInfoEntity? record)
    {
        if (record == null)
            return;

        var (map, shown) = (WorldMapLogicMgr.Instance, 0);
        foreach (var buff in record.battleBuff ?? [])
        {
            if (Data.Find<SkillStatusDefine>((int)buff.buffId) is not { } status)
                continue;

            if (Data.Find<SkillsDefine>((status.type * LevelsOfSkill) + status.level) is { } skill
                && (skill.action_type == 0 || shown == 0))
                shown = status.id;
            if (buff.isNew)
                map.BattleUIHandler?.PushBattleBuff(record.objectId, status.id);
        }

        if (shown == 0)
            map.BattleBuffHandler?.ClearBuff(record.objectId);
        else
            map.BattleUIHandler?.SetBattleUIData(record.objectId, BattleUIType.BattleUI_BuffSkill, shown, 0);
    }
}
