/*
 * Holds the data of a monster on the map and derives its status from its fight and its path.
 * Setting configId looks up the definition rows, and Set takes the time and direction from either
 * of two kinds of record. UpdateArmyStatus is not called by the setters, so callers must run it
 * after they change the target, battle flag or path.
 */
using Protomsg;
using static Client.ArmyStatus;

namespace Client;

/// <summary>A band of barbarians, or a monster that a player has summoned.</summary>
public sealed class BarbarianLandObjData : FightingLandObjData, IBarbariansData, ISummonData
{
    /// <summary>When it appeared, in server seconds.</summary>
    public long refreshTime;

    /// <summary>The rows of the first known id stay.</summary>
    public WorldBarbarianDefine? monsterDefine;
    public WorldMonsterTroopsDefine? monsterTroopsDefine;
    /// <summary>
    /// Found through heroID1 of the troops row; without that row the search is for id 0.
    /// </summary>
    public HeroDefine? heroDefine;

    public BarbarianLandObjData() => objectType = RssType.Monster;

    /// <summary>Degrees from the map's x towards its y.</summary>
    public long Orientation
    {
        get;
        // Also derives the direction in which the formation first faces, as a vector of length 1:
        // 0 degrees gives (1, 0), 90 gives (0, 1).
        private set => (field, FormationInitTargetPos) = (value, Vector2.Normalize(TroopHelp.Rotated(Vector2.UnitX, value)));
    }

    public override int configId
    {
        set
        {
            base.configId = value;
            // An id without a row leaves monsterDefine null, so the next id set is tried again.
            if (monsterDefine != null || (monsterDefine = RowOf<WorldBarbarianDefine>(value)) == null)
                return;

            monsterTroopsDefine = RowOf<WorldMonsterTroopsDefine>(monsterDefine.monster_id);
            heroDefine = Data.Find<HeroDefine>(monsterTroopsDefine?.heroID1 ?? 0);
        }
    }

    public override bool IsBattle
    {
        set
        {
            Trace(111);
            // Read before the base value changes; afterwards the old flag would be lost. Only true
            // to false sends the notice.
            var hasEnded = IsBattle && !value;
            base.IsBattle = value;
            if (hasEnded)
                Notify(CmdConstant.MapRemoveMonsterFightHud, objectId);
            Trace(222);
        }
    }

    public void Set(BarbariansData data) => (refreshTime, Orientation) = ((long)data.CreateTime, data.Orientation);

    public void Set(SummonData data) => (refreshTime, Orientation) = ((long)data.CreateTime, data.Orientation);

    public void UpdateArmyStatus(bool isDead = false)
    {
        // True until the last point is reached: with four points, index 2 is on its way and index
        // 3 is not. An empty path gives false at index 0.
        var isOnItsWay = autoMoveIndex < movePath.Count - 1;
        // Death outranks a fight, and a fight needs both a target and the battle flag.
        if (isDead)
            armyStatus = (long)(MONSTER_FAILED | SPACE_MARCH);
        else if (targetId != 0 && IsBattle)
            armyStatus = (long)(isOnItsWay ? BATTLEING | FOLLOWUP : BATTLEING);
        else
            armyStatus = (long)(isOnItsWay ? SPACE_MARCH : MONSTER_STANBY);
    }

    private void Trace(int step)
    {
        if (DebugLogSetting.MonsterDebug)
            Log.Error($"{objectId} Monster {step} IsBattle:{IsBattle} armyStatus:{HotfixUtil.ArmyStatusToString(armyStatus)}");
    }
}
