/*
 * Feeds the client made-up server notices that keep 50 pairs of armies fighting. Begin must run
 * once after the crowd has arrived: it thins the crowd, places the pairs and marks them as in
 * battle. Step then posts the rounds, reading each army's present state from the client, with
 * _frame as its only clock.
 */
using Client;
using Google.Protobuf;
using Protomsg;
using static Client.LandObjSimulator;
using static Protomsg.EntityPropertyType;

namespace Benchmarks;

/// <summary>Pairs of the crowd's marches in battle, told as the server would: a round a second, a skill in every seventh.</summary>
internal sealed class Melee(Vector2 middle)
{
    public const int Fights = 50;

    private const int Columns = 7, FramesOfRound = 60, RoundsOfSkill = 7;

    private readonly long[] _fighters = [.. Crowd.MarchIds.Take(2 * Fights)];
    private int _frame;

    /// <summary>The rest of the crowd leaves.</summary>
    public void Begin()
    {
        Post(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { Crowd.MarchIds.Skip(_fighters.Length).Select(id => (ulong)id) } });
        foreach (var (index, id) in _fighters.Index())
        {
            // Flipping the lowest bit pairs neighbours: 6 fights 7 and 7 fights 6, both in fight
            // 3.
            var (enemy, fight) = (_fighters[index ^ 1], index / 2);
            // Fights stand in a grid of seven columns around the middle. Index 17 is the second
            // army of fight 8, column 1 and row 1, so it stands at x = -2 * 9 + 3.5 = -14.5 and y
            // = -2 * 6 = -12 from there.
            var place = Crowd.Point(middle + new Vector2((((fight % Columns) - 3) * 9) + (index % 2 * 3.5f), ((fight / Columns) - 3) * 6));
            Simulate_MarchCommandUpdateNotice(
                id, place, place, MarchCommandTarget.KMarchCommandTargetStation, MarchCommandStatus.KMarchCommandStatusStation);
            Simulate_EntityStopMoveNotice(id, place);
            Simulate_EntityMultiStrikeNotice(id, [(ulong)enemy], enemy);
            Post(new MsgGS2CLUpdateSyncEntitieNotice
            {
                SyncData =
                {
                    Get_SyncEntityData(id, EntityType.KEntityTypeMarch, new SortedDictionary<EntityPropertyType, IMessage>
                    {
                        [KEntityPropertyTypeAttackTarget] = Get_PropertyField_AttackTargetData(enemy),
                        [KEntityPropertyTypeBattleStatus] = Get_PropertyField_BattleStatusData(1),
                    }),
                },
            });
        }
    }

    /// <summary>Call it once a frame. The fights' rounds are spread over the second.</summary>
    public void Step()
    {
        // Frame 130 is round 2, fight 10. The last ten frames of each 60 have no fight and return
        // early.
        var (round, fight) = Math.DivRem(_frame++, FramesOfRound);
        if (fight >= Fights)
            return;

        var (first, second) = (Fighter(2 * fight), Fighter((2 * fight) + 1));
        // Adding the fight's number staggers the skills: fight 10 casts in round 4, fight 11 in
        // round 3.
        var casts = (round + fight) % RoundsOfSkill == 0;
        // Both blows are built before the notice goes out, so neither sees the other's losses.
        Simulate_BattleRoundDataNotice(first.objectId, second.objectId, [Blow(first, second, casts), Blow(second, first, casts)]);
    }

    private ArmyLandObjData Fighter(int index) => TroopHelp.GetArmyLandObjData(_fighters[index])!;

    /// <summary>
    /// A skill spends all rage and a plain blow adds 150 to it. The loss of 150 matches what Left
    /// takes only for an army of three kinds of soldiers, 50 from each.
    /// </summary>
    private static SkillResult Blow(ArmyLandObjData from, ArmyLandObjData to, bool isSkill) => new()
    {
        SrcEntityId = (ulong)from.objectId,
        SkillId = isSkill ? (uint)from.mainHeroSkills![0] : 1,
        SrcRemainTroop = { Left(from, 0) },
        RemainRage = isSkill ? 0 : (int)from.anger + 150,
        SkillImpacts = { new SkillImpact { TarEntityId = (ulong)to.objectId, TarTroopMod = -150, TarRemainTroop = { Left(to, 50) } } },
    };

    private static IEnumerable<Protomsg.TroopData> Left(ArmyLandObjData army, int fallen) =>
        army.soldiers.Select(kind => new Protomsg.TroopData { TroopId = (uint)kind.Key, TroopUints = (uint)(kind.Value - fallen) });
}
