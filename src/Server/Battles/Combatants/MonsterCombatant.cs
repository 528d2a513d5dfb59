/*
 * Plays the part of barbarians, forts and summoned monsters, whose strength and rewards come from
 * their table row. Muster builds the guards anew for each battle, so no earlier loss is carried
 * over. Fall teaches the heroes of every victorious army, then gives either drawn loot or, if the
 * row has a damageReward, rewards by share of damage, and at last the alliance gifts. Leave
 * removes the entity once its fighter has no strength left.
 */
using Google.Protobuf;
using static Protomsg.EntityType;

namespace Server;

/// <summary>
/// Barbarians, their forts and summoned monsters. Left in peace they regain their strength at once; beaten, they leave loot.
/// </summary>
internal sealed class MonsterCombatant : Combatant
{
    /// <summary>Null for what is no monster.</summary>
    public static WorldBarbarianDefine? RowOf(Turn turn, Entity entity) =>
        Of(entity.Type) is MonsterCombatant ? Barbarians.RowOf(turn, entity) : null;

    /// <summary>The guards of a row of <see cref="WorldMonsterTroopsDefine"/>.</summary>
    public static Fighter Muster(Turn turn, long entityId, int monsterId)
    {
        // The guards have a garrison's heroes and troops but player id 0, as no player owns them.
        var army = Barbarians.Garrison(turn, monsterId, 0);
        return new Fighter().With(new Contingent(entityId, 0, (int)army.Hero1, (int)army.Hero1Level, (int)army.Hero2, (int)army.Hero2Level),
            army.CurrentTroops.ToAmounts());
    }

    public override bool Covers(EntityType type) => type is KEntityTypeBarbarians or KEntityTypeBarbarianFort or KEntityTypeSummon;

    /// <summary>
    /// A rally against a single target is refused just like a lone march against a rally target.
    /// Barbarians must also be beaten level by level: whoever has reached 4 may attack 5 but not 6.
    /// </summary>
    protected override ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally) =>
        Barbarians.RowOf(turn, entity).ifRally == 1 != isRally ? ErrorCode.KEcmapMarchInvalidTarget
        : entity.Type == KEntityTypeBarbarians && entity.Level > Records.Of(turn, attacker).HighestMonster + 1
        ? ErrorCode.KEcmapKillBarbariansLvNotEnough
        : null;

    public override BattleType TypeOfAttack(Turn turn, Entity entity) => entity.Type switch
    {
        KEntityTypeBarbarians => BattleType.KBattleTypeBarbarians,
        KEntityTypeBarbarianFort => BattleType.KBattleTypeBarbarianFort,
        _ => BattleType.KBattleTypeSummonSingle,
    };

    public override (BRExtraType, IMessage) Identify(Turn turn, Entity entity) => entity.Type switch
    {
        KEntityTypeBarbarians => (BRExtraType.KBrextraTypeBarbarians, new BRExtraBarbarians { ConfigId = (uint)entity.ConfigId }),
        KEntityTypeBarbarianFort => (BRExtraType.KBrextraTypeBarbarianFort, new BRExtraBarbarianFort { ConfigId = (uint)entity.ConfigId }),
        _ => (BRExtraType.KBrextraTypeSummon, new BRExtraSummon { ConfigId = (uint)entity.ConfigId }),
    };

    public override Fighter Muster(Turn turn, Entity entity)
    {
        turn.Halt(entity);
        var row = Barbarians.RowOf(turn, entity);
        var fighter = Muster(turn, entity.Id, row.monster_id);
        // Blows picks its bonus on plain blows against monsters by this flag.
        fighter.NeedsRally = row.ifRally == 1;
        return fighter;
    }

    /// <summary>Every march learns from it, but a player gets the loot once. Damage is paid also to those whom it has beaten.</summary>
    public override void Fall(Turn turn, Entity entity, IReadOnlyList<Victor> victors)
    {
        var row = Barbarians.RowOf(turn, entity);
        var winners = new List<Player>();
        foreach (var victor in victors)
        {
            foreach (var (number, army) in victor.Fighter.Armies.Index())
            {
                var player = turn.PlayerOf(army.PlayerId);
                var learned = Learn(turn, player, turn.Find<March>(army.EntityId)!, row);
                // A side has room for one result only, so that of its first army is kept.
                if (number == 0)
                    victor.Side.Learned = learned;
                if (!winners.Contains(player))
                {
                    winners.Add(player);
                    // If the row pays by damage the entry is still written, but empty, and
                    // RewardDamage does the paying. The deed is raised in both cases.
                    victor.Side.Loot[number] = (row.damageReward == 0 ? turn.Grant(player, turn.Draw(row.reward)) : Goods.None).ToBytes();
                    turn.Raise(player, new Deed(DeedKind.BeatMonster, Subject: (long)entity.Type, Detail: row.level));
                }
            }
        }

        if (row.damageReward != 0)
            RewardDamage(turn, entity, row, Battles.Of(turn, entity)![entity.Id].FelledBy);

        // Winners who share an AllianceId bring one gift between them, sent in the name of the
        // first.
        foreach (var player in winners.DistinctBy(player => player.AllianceId))
            Gifts.Send(turn, player, row.allianceGift);
    }

    public override void Leave(Turn turn, Entity entity, Fighter fighter)
    {
        if (fighter.Strength == 0)
            Wilds.Remove(turn, entity);
    }

    private static Dictionary<int, long> Learn(Turn turn, Player player, March march, WorldBarbarianDefine row)
    {
        // The bonus is in thousandths: 200 experience with a bonus of 150 gives 230.
        var experience = row.exp * (1000 + march.Leaders(turn)[PlayerExtendAttribute.KExtendAttrkIncRateHeroExp]) / 1000;
        var learned = new Dictionary<int, long>();
        // Each hero found gets the full amount; it is not divided between the two.
        foreach (var hero in new[] { march.Army.Hero1, march.Army.Hero2 }.Where(hero => Heroes.Find(turn, player, hero) != null))
        {
            learned[(int)hero] = Heroes.AddExperience(turn, player, hero, experience);
            Heroes.CountKills(turn, player, hero, barbarians: 1);
        }

        // Counted for the march even if no hero was there to learn.
        march.MonstersBeaten++;
        turn.Save(march);
        return learned;
    }

    /// <summary>By mail, the more the greater a player's share of the damage is.</summary>
    private static void RewardDamage(Turn turn, Entity entity, WorldBarbarianDefine row, Dictionary<long, double> damageOf)
    {
        var (stages, total) = (turn.Tables.All<WorldMonsterDamageRewardDefine>().Where(stage => stage.group == row.damageReward).ToList(),
            damageOf.Values.Sum());
        // The closing ToList matters: the rewards are drawn at random, and going through the query
        // again would draw others than those already told or granted.
        var rewards = damageOf.Select(each =>
        {
            // Damage of 2500 out of 10000 makes 25 percent. The floor of 1 keeps a total of zero
            // from being a divisor.
            var (player, percent) = (turn.PlayerOf(each.Key), (uint)Math.Round(100 * each.Value / Math.Max(1, total)));
            // With scales 0, 10 and 30, a share of 25 percent gets the row of 10. This needs the
            // rows in rising order and one low enough for the smallest share, as Last throws if
            // none fits.
            var stage = stages.Last(stage => stage.damageScale <= percent);
            return new PlayerSummonRewardItem
            {
                PlayerId = (ulong)player.Id,
                PlayerName = player.Name,
                Head = player.Head,
                DamagePercent = percent,
                RewardLevel = (uint)stage.stage,
                RewardId = (uint)stage.rewardId,
                Ress = turn.Draw(stage.rewardId).Merged().ToSet(),
            };
        }).OrderByDescending(reward => reward.DamagePercent).ToList();
        var (id, place) = ((uint)row.id, entity.Place.ToWire());
        foreach (var reward in rewards)
        {
            // The goods are read back from the reward drawn above, so what is paid equals what the
            // mail lists.
            var (player, goods) = (turn.PlayerOf((long)reward.PlayerId), Goods.Of(reward.Ress.Res));
            if (entity.Type == KEntityTypeSummon)
            {
                // For a summoned monster the goods are granted here and the mail is marked as
                // delivered; for a fort the mail brings them and nothing is granted here.
                turn.Grant(player, goods);
                Post.Send(turn, player, MailType.KMailKillSummon,
                    new SummonContent { Id = id, Position = place, PlayerRewards = { rewards } }, goods, isDelivered: true);
            }
            else
                Post.Send(turn, player, MailType.KMailKillBarbarianFort, new BarbarianFortContent { Id = id, Position = place,
                    DamagePercent = reward.DamagePercent, RewardLevel = reward.RewardLevel }, goods);
        }
    }
}
