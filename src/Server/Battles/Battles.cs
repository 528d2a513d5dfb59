namespace Server;

/// <summary>Begins battles, plays a round of each every second, and lets those go who have nobody left to fight.</summary>
internal static class Battles
{
    private const string RoundEvent = "round";

    /// <summary>A bout ends when the two are so much farther apart than their rims.</summary>
    private const long BreakOffDistance = 4000;

    public static Battle? Of(Turn turn, Entity entity) => entity.BattleId == 0 ? null : turn.Find<StoredBattle>(entity.BattleId)?.Battle;

    /// <summary>The attacker stands at the target, which may be attacked.</summary>
    public static void Engage(Turn turn, Entity attacker, Entity target)
    {
        var stored = Join(turn, attacker, target);
        var battle = stored.Battle;
        battle[attacker.Id].TargetId = target.Id;
        if (!battle.Bouts.Exists(bout => bout.Involves(attacker.Id) && bout.Involves(target.Id)))
        {
            battle.Bouts.Add(new Bout
            {
                Attacker = BoutSide.Of(battle[attacker.Id]),
                Defender = BoutSide.Of(battle[target.Id]),
                Type = Combatant.Of(target.Type)!.TypeOfAttack(turn, target),
                StartTime = turn.Now,
            });
        }

        turn.Save(stored);
        BattleLooks.TellOpponents(turn, battle, [attacker.Id, target.Id]);
    }

    /// <summary>It stops attacking. Whoever attacks it goes on.</summary>
    public static void CeaseFire(Turn turn, Entity entity)
    {
        if (Of(turn, entity)?[entity.Id] is not { TargetId: not 0 } fighter)
            return;

        fighter.TargetId = 0;
        Settle(turn, turn.Find<StoredBattle>(entity.BattleId)!);
    }

    /// <summary>
    /// Ends all its bouts, for it is about to leave the map or its place, or its armies change. Whoever attacks it looks for it again in
    /// the next second: now it still stands there, and would be drawn into a new battle.
    /// </summary>
    public static void Withdraw(Turn turn, Entity entity)
    {
        if (Of(turn, entity) is not { } battle)
            return;

        battle[entity.Id].TargetId = 0;
        Settle(turn, turn.Find<StoredBattle>(entity.BattleId)!, withdrawn: entity.Id);
    }

    /// <summary>A boost that begins or ends counts at once for all whom the player leads, in a host or a rally too.</summary>
    [BonusesChanged]
    public static void RenewBonuses(Turn turn, Player player)
    {
        var hosts = Marches.Of(turn, player).Select(march => turn.Find<Entity>(march.HostId)).OfType<Entity>();
        var battles = MapViews.OwnedBy(turn, player).Concat(hosts).Select(entity => entity.BattleId).Distinct();
        foreach (var stored in battles.Select(turn.Find<StoredBattle>).OfType<StoredBattle>().ToList())
        {
            foreach (var fighter in stored.Battle.Fighters.Where(fighter => fighter.Armies[0].PlayerId == player.Id))
                fighter.Bonuses = new Leaders(turn, player, fighter.Armies[0].Hero1, fighter.Armies[0].Hero2).BattleBonuses();

            turn.Save(stored);
        }
    }

    [Due(RoundEvent)]
    public static void Play(Turn turn, long battleId)
    {
        var stored = turn.Find<StoredBattle>(battleId)!;
        var battle = stored.Battle;
        if (!LeaveOutTheGone(turn, stored))
            return;

        var round = new Round(turn.Tables, battle, turn.Now);
        Book(turn, battle);
        var results = round.Play();
        Book(turn, battle);

        var first = battle.Bouts[0];
        turn.News.Announce(
            new MsgGS2CLBattleRoundDataNotice
            {
                SkillResults = { results }, AttackEntityId = (ulong)first.Attacker.Id, TargetEntityId = (ulong)first.Defender.Id,
            },
            [.. battle.Fighters.Select(fighter => fighter.Id)]);
        turn.News.Touched.UnionWith(round.Affected);
        turn.Schedule(RoundEvent, battleId, turn.Now + 1);
        Settle(turn, stored);
        foreach (var pursuer in battle.Fighters.ToList().Where(fighter => fighter.TargetId != 0))
            Pursuit.KeepUp(turn, turn.Find<Entity>(pursuer.Id)!, turn.Find<Entity>(pursuer.TargetId)!);
    }

    private static void Book(Turn turn, Battle battle) =>
        battle.Fighters.ForEach(fighter => Combatant.Of(fighter.Type)!.Book(turn, fighter));

    /// <summary>The battle of both: a new one, that of either, or their two made one.</summary>
    private static StoredBattle Join(Turn turn, params Entity[] entities)
    {
        var running = entities.Select(entity => entity.BattleId).Distinct().Select(turn.Find<StoredBattle>).OfType<StoredBattle>().ToList();
        var stored = running.FirstOrDefault() ?? Begin(turn);
        foreach (var other in running.Skip(1))
        {
            stored.Battle.Fighters.AddRange(other.Battle.Fighters);
            stored.Battle.Bouts.AddRange(other.Battle.Bouts);
            other.Battle.Fighters.ForEach(fighter => Enlist(turn, turn.Find<Entity>(fighter.Id)!, stored.Id));
            End(turn, other);
        }

        foreach (var entity in entities.Where(entity => entity.BattleId == 0))
        {
            var fighter = Combatant.Of(entity.Type)!.Muster(turn, entity);
            (fighter.Id, fighter.Type) = (entity.Id, entity.Type);
            fighter.IsOnOwnLand = !fighter.IsMonster
                && Territory.IsOwnLand(turn, turn.PlayerOf(fighter.Armies[0].PlayerId), entity.PlaceAt(turn));
            fighter.Samples.Add(new Sample(turn.Now, fighter.Strength));
            stored.Battle.Fighters.Add(fighter);
            Enlist(turn, entity, stored.Id);
        }

        return stored;
    }

    private static StoredBattle Begin(Turn turn)
    {
        var stored = new StoredBattle { Id = Kingdom.Change(turn, kingdom => kingdom.NextEntityId++),
            Battle = { Seed = turn.Dice.Next() } };
        turn.Schedule(RoundEvent, stored.Id, turn.Now + 1);
        return stored;
    }

    private static void End(Turn turn, StoredBattle stored)
    {
        turn.Cancel(RoundEvent, stored.Id);
        turn.Drop(stored);
    }

    private static void Enlist(Turn turn, Entity entity, long battleId)
    {
        entity.BattleId = battleId;
        turn.Save(entity);
        Combatant.Of(entity.Type)!.ShowWhetherFighting(turn, entity);
    }

    /// <summary>
    /// Ends the bouts that are over. The battle is saved before anybody acts on that, since they may join or leave it again.
    /// </summary>
    private static void Settle(Turn turn, StoredBattle stored, long withdrawn = 0)
    {
        var battle = stored.Battle;
        var ended = battle.Bouts.FindAll(bout => bout.Involves(withdrawn) || !Lasts(turn, battle, bout));
        var concerned = battle.Fighters.FindAll(fighter => ended.Exists(bout => bout.Involves(fighter.Id)));
        foreach (var monster in concerned.Where(fighter => fighter.IsMonster))
            ended.FindAll(bout => bout.Involves(monster.Id)).ForEach(bout => Credit(monster, battle[bout.Against(monster.Id).Id], bout));

        foreach (var fallen in concerned.Where(fighter => fighter.Strength == 0))
        {
            var victors = VictorsOver(battle, fallen, withdrawn);
            fallen.BeatenBy = victors.MaxBy(victor => victor.Damage)?.Fighter.Armies[0].PlayerId ?? 0;
            if (victors.Count > 0)
                Combatant.Of(fallen.Type)!.Fall(turn, turn.Find<Entity>(fallen.Id)!, victors);
        }

        ended.ForEach(bout => BattleReports.Close(turn, battle, bout));
        battle.Bouts.RemoveAll(ended.Contains);
        var idle = concerned.Where(fighter => fighter.Strength > 0
            && ended.Exists(bout => bout.Involves(fighter.Id) && bout.Involves(fighter.TargetId)))
            .Select(fighter => (Fighter: fighter, fighter.TargetId, HasWon: battle[fighter.TargetId].Strength == 0)).ToList();
        idle.ForEach(each => each.Fighter.TargetId = 0);

        // A beaten monster goes at once. Told that its opponents have gone, a client would show its rout a second time.
        BattleLooks.TellOpponents(turn, battle, [.. concerned
            .Where(fighter => fighter.Strength > 0 || Combatant.Of(fighter.Type) is not MonsterCombatant).Select(fighter => fighter.Id)]);

        Release(turn, stored, concerned);

        // What a fighter does on leaving can take others off the map, or give them new orders.
        foreach (var (fighter, targetId, hasWon) in idle)
        {
            if (targetId == withdrawn)
                AttackErrand.LookAgain(turn, fighter.Id);
            else if (turn.Find<Entity>(fighter.Id) is { Errand: MarchCommandTarget.KMarchCommandTargetBattle } entity)
                Combatant.Of(fighter.Type)!.LoseTarget(turn, entity, hasWon);
        }
    }

    /// <summary>Lets those go who have no bout left.</summary>
    private static void Release(Turn turn, StoredBattle stored, List<Fighter> concerned)
    {
        var battle = stored.Battle;
        var leaving = concerned.FindAll(fighter => !battle.Bouts.Exists(bout => bout.Involves(fighter.Id)));
        battle.Fighters.RemoveAll(leaving.Contains);
        leaving.ForEach(fighter => Enlist(turn, turn.Find<Entity>(fighter.Id)!, 0));
        if (battle.Bouts.Count == 0)
            End(turn, stored);
        else
            turn.Save(stored);

        leaving.ForEach(fighter => BattleReports.Send(turn, fighter));
        foreach (var fighter in leaving.OrderBy(fighter => fighter.Strength == 0))
            Combatant.Of(fighter.Type)!.Leave(turn, turn.Find<Entity>(fighter.Id)!, fighter);
    }

    /// <summary>
    /// An old world can have a battle with somebody who has left the map or gone inside something. Those who fight him are set free.
    /// </summary>
    /// <returns>False if that has ended the battle.</returns>
    private static bool LeaveOutTheGone(Turn turn, StoredBattle stored)
    {
        var battle = stored.Battle;
        var gone = battle.Fighters.FindAll(fighter => turn.Find<Entity>(fighter.Id) == null
            || turn.Find<March>(fighter.Id) is { IsRally: false, Status: MarchCommandStatus.KMarchCommandStatusReenforce });
        if (gone.Count == 0)
            return true;

        battle.Fighters.RemoveAll(gone.Contains);
        gone.Select(fighter => turn.Find<Entity>(fighter.Id)).OfType<Entity>().ToList().ForEach(entity => Enlist(turn, entity, 0));
        battle.Bouts.RemoveAll(bout => battle[bout.Attacker.Id] == null || battle[bout.Defender.Id] == null);
        foreach (var fighter in battle.Fighters.Where(fighter => battle[fighter.TargetId] == null))
        {
            fighter.TargetId = 0;
            AttackErrand.LookAgain(turn, fighter.Id);
        }

        Release(turn, stored, [.. battle.Fighters]);
        return battle.Bouts.Count > 0;
    }

    private static bool Lasts(Turn turn, Battle battle, Bout bout)
    {
        var (one, other) = (battle[bout.Attacker.Id], battle[bout.Defender.Id]);
        return one.Strength > 0 && other.Strength > 0 && (one.TargetId == other.Id || other.TargetId == one.Id)
            && Pursuit.Gap(turn, turn.Find<Entity>(one.Id)!, turn.Find<Entity>(other.Id)!) <= BreakOffDistance;
    }

    /// <summary>The armies of a fighter share what it has felled of a monster by the soldiers that they have brought.</summary>
    private static void Credit(Fighter monster, Fighter enemy, Bout bout)
    {
        var brought = enemy.Stacks.ToLookup(stack => enemy.Armies[stack.Army].PlayerId,
            stack => stack.Alive + stack.Slight + stack.Serious + stack.Dead);
        var total = Math.Max(1, brought.Sum(soldiers => soldiers.Sum()));
        foreach (var soldiers in brought)
        {
            monster.FelledBy[soldiers.Key] = monster.FelledBy.GetValueOrDefault(soldiers.Key)
                + ((double)bout.LossesOf(monster.Id) * soldiers.Sum() / total);
        }
    }

    private static List<Victor> VictorsOver(Battle battle, Fighter fallen, long withdrawn) =>
    [
        .. from bout in battle.BoutsOf(fallen)
           let side = bout.Against(fallen.Id)
           where battle[side.Id].Strength > 0 && fallen.Id != withdrawn && side.Id != withdrawn
           select new Victor(battle[side.Id], side, bout.LossesOf(fallen.Id)),
    ];
}
