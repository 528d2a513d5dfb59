namespace Client;

/// <summary>What a message is about, in the order in which they come while there is room for one.</summary>
public enum MessageKind
{
    /// <summary>Answers what the player has just done.</summary>
    Answer,

    News,

    /// <summary>Names the ground in view, so nobody needs it while a window hides that.</summary>
    Place,
}
