namespace Client;

/// <summary>What was dragged onto the target of a reinforcement: a march, or the city for a new one.</summary>
public enum DragReenType
{
    Troop = 1,
    City = 2,
}
