/*
 * Mirrors army records by index, and answers for their heroes, soldiers and power from that
 * mirror. UpdateArmyInfo merges the records it is given, then calls UpdateTroopQueue, which
 * rebuilds the hero set before it notifies, so that listeners find both in step.
 * SendCreateTroopServer goes the other way: it builds a request from formation units and leaves
 * the mirror as it is.
 */
using SprotoType;

namespace Client;

// Marches in the record schema, which the connection neither delivers nor sends.
public sealed partial class TroopProxy
{
    /// <summary>
    /// Keeps the order in which armies were added, which GetArmys passes on. An army removed and
    /// added again goes to the end.
    /// </summary>
    private readonly OrderedDictionary<long, ArmyInfoEntity> m_armyInfos = [];

    /// <summary>The heroes of the mirrored armies.</summary>
    public Dictionary<int, bool> mWarHeroDic { get; } = [];

    public static SoldierInfo Soldiers(TroopDefine troop, long count) =>
        new() { id = troop.id, type = troop.type, level = troop.rank, num = count };

    /// <summary>Counts by the row that each arm and rank has in the player's civilisation.</summary>
    public static IEnumerable<KeyValuePair<int, long>> ByTemplate(Dictionary<long, SoldierInfo>? soldiers) =>
        soldiers?.Values.Select(kind => KeyValuePair.Create(Proxy<SoldierProxy>().GetTemplateId((int)kind.type, (int)kind.level), kind.num))
        ?? [];

    /// <summary>A record whose hero is 0 removes its army.</summary>
    public void UpdateArmyInfo(Dictionary<long, ArmyInfo> armies)
    {
        foreach (var (index, record) in armies)
        {
            // A record that lacks the hero field must not remove its army, so the field's presence
            // is tested along with its value.
            if (record is { HasMainHeroId: true, mainHeroId: 0 })
            {
                m_armyInfos.Remove(index);
                continue;
            }

            // Adds an entity only for a new index. A known one is updated in place, so whoever
            // holds it from GetArmyByIndex sees the change.
            m_armyInfos.TryAdd(index, new ArmyInfoEntity());
            ArmyInfoEntity.updateEntity(m_armyInfos[index], record, false);
        }

        UpdateTroopQueue();
    }

    public void UpdateTroopQueue()
    {
        UpdateWarHero();
        Notify(CmdConstant.OnTroopDataChanged);
    }

    /// <summary>
    /// Starts from nothing, so that the heroes of removed armies drop out. An army without a main
    /// hero is passed over, its deputy included, and a deputy of 0 adds no entry.
    /// </summary>
    public void UpdateWarHero()
    {
        mWarHeroDic.Clear();
        foreach (var army in m_armyInfos.Values.Where(army => army.mainHeroId >= 1))
        {
            mWarHeroDic[(int)army.mainHeroId] = true;
            if (army.deputyHeroId > 0)
                mWarHeroDic[(int)army.deputyHeroId] = true;
        }
    }

    public ArmyInfoEntity? GetArmyByIndex(long index) => m_armyInfos.GetValueOrDefault(index);

    public List<ArmyInfoEntity> GetArmys() => [.. m_armyInfos.Values];

    public long GetTroopsPower() =>
        m_armyInfos.Values.Sum(
            army => MarchRules.Power(Data, ByTemplate(army.soldiers)) + GetHeroPower(army.mainHeroId, army.deputyHeroId));

    /// <summary>Of its soldiers alone.</summary>
    public long GetTroopPowerByArmyData(ArmyData army) => MarchRules.Power(Data, ByTemplate(army.soldiers));

    public string GetMonsterSoldiersDes(int heroId, int viceId, IReadOnlyDictionary<long, SoldierInfo>? soldiers) =>
        GetSquareHelper().GetMapCreateTroopDes(heroId, viceId, soldiers, ENMU_FORMATION_TYPE.BARBARIAN);

    public void Create(MapObjectInfo info)
    {
        if (Formations?.IsContainTroop(info.objectId) == true)
            Log.Warning($"map已经存在当前id的部队了，服务器还通知创建{info.objectId}");
        else
            Formations?.CreateTroopData(info);
    }

    public void SendCreateTroopServer(
        int heroId, int viceId, List<FormationUnit> units, TroopAttackType type, long targetId, (int x, int y) pos, bool isSituStation)
    {
        var request = new Role_CreateArmy.request
        {
            mainHeroId = heroId,
            deputyHeroId = viceId,
            soldiers = [],
            targetType = (long)type,
            targetArg = new MarchTargetArg { pos = new PosInfo { x = pos.x, y = pos.y } },
        };
        foreach (var unit in units.Where(unit => unit.unitCount != 0))
        {
            // Of two units with the same id, the later replaces the earlier, and their counts are
            // not added.
            request.soldiers[unit.unitserverId] =
                new SoldierInfo { id = unit.unitserverId, type = unit.unitType, level = unit.unitLevel, num = unit.unitCount };
        }

        if (targetId != 0)
            request.targetArg.targetObjectIndex = targetId;
        if (type is TroopAttackType.Collect or TroopAttackType.Attack)
            request.isSituStation = SituStation;
        PlayMoveVoice(heroId);

        // The position is in hundredths of a map unit: 1250 becomes 12.5. The request goes out
        // only when MarkTarget runs the callback.
        TroopLineMgr.MarkTarget(new Vector3(pos.x / 100f, 0, pos.y / 100f), () =>
        {
            AppFacade.GetInstance().SendSproto(request);
            SendEventTrancking(targetId);
        });
    }
}
