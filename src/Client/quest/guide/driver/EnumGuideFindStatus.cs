namespace Client;

/// <summary>What the guide does about the target of its current step.</summary>
public enum EnumGuideFindStatus
{
    /// <summary>Nothing: a conversation runs, or the game has to do something first.</summary>
    None,

    /// <summary>The window shows it.</summary>
    Found,

    Finding,

    /// <summary>The step's conversation waits for an event.</summary>
    DialogSpecial,

    /// <summary>The step waits for the monster that is being looked for.</summary>
    Other,
}
