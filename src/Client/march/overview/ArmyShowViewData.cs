namespace Client;

/// <summary>Opens the overview of marches for another purpose than its list.</summary>
public sealed class ArmyShowViewData
{
    public ArmyShowOpenType OpenType { get; set; }
}

public enum ArmyShowOpenType
{
    /// <summary>Only the notes on commanding.</summary>
    ForExpedition,
}
