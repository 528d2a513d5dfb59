namespace Server;

/// <summary>What one kind of order means. A feature that brings such a kind derives from this.</summary>
internal abstract class Errand
{
    public abstract MarchCommandTarget Kind { get; }

    public static Errand? Of(MarchCommandTarget kind) => Array.Find(Kinds<Errand>.All, errand => errand.Kind == kind);

    /// <summary>Checks the order, pays for it and sets the march on its way.</summary>
    public abstract void Begin(Turn turn, March march, long targetId, MapPoint place);

    /// <summary>The march is busy with exactly that, so another order for it changes nothing.</summary>
    public virtual bool IsAtWork(Turn turn, March march, long targetId) => false;

    /// <summary>The march stands at the end of its path.</summary>
    public virtual void Arrive(Turn turn, March march)
    {
    }

    /// <summary>The march is about to get another order.</summary>
    public virtual void End(Turn turn, March march)
    {
    }

    /// <summary>Why the march takes no order from its player now; null if it does.</summary>
    public virtual ErrorCode? Forbids(Turn turn, March march) => null;

    protected static Entity Target(Turn turn, long targetId) =>
        turn.Find<Entity>(targetId) ?? throw new Refusal(ErrorCode.KEcmapNotFoundEntity);
}
