/*
 * Reads live data from the proxies, the city mediator and the config tables, and writes it to the
 * log without changing it. The methods stand alone and share no state, so they can be called in
 * any order. Data that is absent, such as a city not yet built or a report without sides, gives a
 * shorter dump or a plain message instead of an exception.
 */
using System.Text;
using Protomsg;

namespace Client;

/// <summary>Writes parts of the client's state into the log.</summary>
internal static class StateDumps
{
    public static void Attributes()
    {
        var attributes = Proxy<PlayerAttributeProxy>();
        // The member with the value 0 is left out, so GetCityAttribute is not asked for it.
        foreach (var id in Enum.GetValues<PlayerExtendAttribute>().Where(id => id != 0))
            Log.Info($"{id}:{attributes.GetCityAttribute((int)id).GetShowValue()}");
    }

    /// <summary>What thins the player's city out when it is seen from afar.</summary>
    public static void Colliders()
    {
        // Each step may be null: without a city, its object or its manager, the loop runs over an
        // empty list and nothing is logged.
        var manager = Proxy<CityBuildingProxy>().MyCityObjData?.go.OrNull()?.Get<TerrainColliderManager>();
        foreach (var collider in manager?.GetListTileCollideItem() ?? [])
        {
            // A missing collider has no object to read, so its line tells just whether its manager
            // is gone as well.
            Log.Info(collider.IsMissing()
                ? $"null {collider.GetTileColliderManager() == null}"
                : $"++++ 1.obj name:{collider.Object.Name} 2.obj active:{collider.Object.Active} 3.obj func active:{collider.m_is_active}"
                    + $" 4.sprite enabled:{collider.IsSpriteShown} 5.obj scale:{collider.Object.LocalScale.X}");
        }
    }

    /// <summary>The people of every city on screen: as objects, and as their city counts them.</summary>
    public static void Citizens()
    {
        var (cities, own) = (Proxy<CityBuildingProxy>(), Global<CityGlobalMediator>());
        foreach (var (rid, city) in cities.GetOtherCityObjData())
        {
            // The player's own city is counted by the mediator, other cities by their own data.
            // While MyCityObjData is null no rid equals it, so every city takes the second way.
            var (patrols, workers) = rid == cities.MyCityObjData?.rid
                ? (own.GetSoliderNum(), own.GetWorkerNum())
                : (city.GetSoliderCount(), city.GetWorkerCount());
            Log.Info($"NPC状态 Rid:{rid},patrolInObject:{Count("patrol_")},workerInObject:{Count("builder_")},"
                + $"patrol:{patrols},workers:{workers}");

            // Counts direct children whose name contains the text, with case respected; a city
            // whose object is gone counts 0. A difference from the counts beside it shows that
            // objects and data have drifted apart.
            int Count(string name) =>
                city.go.OrNull()?.Children.ToArray().Count(child => child.Name.Contains(name, StringComparison.Ordinal)) ?? 0;
        }
    }

    public static void LastBattle()
    {
        if (Proxy<EmailProxy>().LastBattleReport is not { } report)
        {
            Log.Info("无战报信息");
            return;
        }

        Log.Info($"胜利方索引：{report.winObjectIndex}");
        // Both levels may be null in a report, and each is then treated as empty. Turns are listed
        // under the index of the side that holds them.
        foreach (var (index, side) in report.battleReport ?? [])
        {
            Log.Info($"当前对象：{index}");
            foreach (var turn in side.battleDamageHeal ?? [])
            {
                Log.Info($"回合：{turn.turn},伤害：{turn.damage},反击伤害：{turn.beatBackDamage},治疗：{turn.heal},技能ID：{turn.skillId},"
                    + $"添加Buff:{ProcessLongArray(turn.addBuffs)},移除Buff:{ProcessLongArray(turn.removeBuffs)},"
                    + $"进攻方ID：{turn.attackIndex},剩余:{turn.attackArmyCount},防御方ID:{turn.defenseIndex},剩余:{turn.defenseArmyCount}");
            }
        }
    }

    public static void ActivityTimes()
    {
        // The lines are gathered first, so that the whole list becomes a single log entry.
        var text = new StringBuilder().AppendLine("Activity Time Info");
        foreach (var (key, time) in Proxy<PlayerProxy>().GetActivityTimeInfo())
            text.AppendLine($"Key:{key}  beginTime:{time.TimeBegin}  endTime:{time.TimeEnd}");
        Log.Info(text.ToString());
    }

    /// <summary>Every attribute of a talent is a kind and a value with a "*" between them.</summary>
    public static void CheckTalentConfig()
    {
        // Yields the row's ID once per attribute without a "*": ["1*5", "7", "8"] names the row
        // twice. A row with no attributes counts as correct.
        var broken = Data.All<HeroTalentGainTreeDefine>()
            .SelectMany(row => (row.attrType ?? []).Where(text => !text.Contains('*')).Select(_ => row.ID)).ToList();
        foreach (var id in broken)
            Log.Error($"属性attrType配置格式有误，请通知策划检查s_HeroTalentGainTree配置表, configID: {id}");
        if (broken.Count == 0)
            Log.Error("s_HeroTalentGainTree配置表没问题！");
    }

    /// <summary>
    /// Joins the numbers with bars: 3 and 5 become "3|5", and null or an empty array becomes an
    /// empty string.
    /// </summary>
    internal static string ProcessLongArray(IEnumerable<long>? array) => string.Join('|', array ?? []);
}
