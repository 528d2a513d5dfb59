using Google.Protobuf;

namespace Server;

/// <summary>How one kind of entity takes part in battles. A feature that brings such a kind derives from this.</summary>
internal abstract class Combatant
{
    /// <summary>Null for what cannot be attacked.</summary>
    public static Combatant? Of(EntityType type) => Array.Find(Kinds<Combatant>.All, kind => kind.Covers(type));

    /// <summary>Why this player cannot attack something; null if they can. It is asked at the order, and again on arrival.</summary>
    public static ErrorCode? Hindrance(Turn turn, Entity target, Player attacker, bool isRally) =>
        Of(target.Type) is not { } kind ? ErrorCode.KEcmapMarchInvalidTarget
        : ComputerWar.Spares(turn, attacker, target) ? ErrorCode.KEcGeneralConditionsNotMet
        : kind.Forbids(turn, target, attacker, isRally);

    public abstract bool Covers(EntityType type);

    /// <summary>Why this player cannot attack it, as far as it depends on the kind.</summary>
    protected abstract ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally);

    /// <summary>The kind of battle that an attack on it is.</summary>
    public abstract BattleType TypeOfAttack(Turn turn, Entity entity);

    /// <summary>Who it is in a report: one of the extra records.</summary>
    public abstract (BRExtraType Type, IMessage Record) Identify(Turn turn, Entity entity);

    /// <summary>Its armies, skills and bonuses as it enters a battle.</summary>
    public abstract Fighter Muster(Turn turn, Entity entity);

    /// <summary>It has entered a battle, or left one.</summary>
    public virtual void ShowWhetherFighting(Turn turn, Entity entity)
    {
    }

    /// <summary>Before and after each round, for a fighter whose soldiers can come and go meanwhile.</summary>
    public virtual void Book(Turn turn, Fighter fighter)
    {
    }

    /// <summary>It has no soldiers left. The victors get what that is worth, and it is noted in their sides of the bouts.</summary>
    public virtual void Fall(Turn turn, Entity entity, IReadOnlyList<Victor> victors)
    {
    }

    /// <summary>Its last bout has ended, and the reports are sent. The losses become real.</summary>
    public abstract void Leave(Turn turn, Entity entity, Fighter fighter);

    /// <summary>It still stands, and the bout with its target has ended: that one has fallen, gone or got away.</summary>
    public virtual void LoseTarget(Turn turn, Entity entity, bool hasWon)
    {
    }

    /// <summary>The entity's owner. The records of a rally and of a city have the same fields.</summary>
    protected static BRExtraMarch Lord(Turn turn, Entity entity)
    {
        var who = Alliances.OwnerData(turn, turn.PlayerOf(entity.OwnerId));
        return new BRExtraMarch
        {
            PlayerId = who.PlayerId,
            PlayerName = who.PlayerName,
            Head = who.PlayerHead,
            GuildId = who.GuildId,
            GuildName = who.GuildName,
            GuildShortName = who.GuildShortName,
        };
    }

    /// <summary>Players do not fight themselves or their allies.</summary>
    protected static bool AreFriends(Player one, Player other) =>
        one.Id == other.Id || (one.AllianceId != 0 && one.AllianceId == other.AllianceId);
}

/// <summary>One of those who have brought a fighter down, with the soldiers that it has felled.</summary>
internal sealed record Victor(Fighter Fighter, BoutSide Side, long Damage);
