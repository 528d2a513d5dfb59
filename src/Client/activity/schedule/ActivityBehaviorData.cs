namespace Client;

/// <summary>One thing that an event offers: a task, an exchange or a box.</summary>
public sealed class ActivityBehaviorData
{
    public int Id;

    /// <summary>A task's goal, how often an exchange can be made, or the score of a box.</summary>
    public int Count;

    /// <summary>A task's id, the VIP level that an exchange needs, or the number of a box.</summary>
    public int PlayerBehavior;

    /// <summary>A task's condition, or the score of the box before.</summary>
    public int Condition;

    public int Stage = -1;
    public int Page = -1;
}
