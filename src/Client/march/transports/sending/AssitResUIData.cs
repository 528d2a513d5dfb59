namespace Client;

/// <summary>One resource in a caravan that is being loaded.</summary>
public sealed class AssitResUIData
{
    public int resourceTypeId;

    /// <summary>What arrives.</summary>
    public int taxinclusiveValue;

    /// <summary>What the sender gives.</summary>
    public int preTaxValue;
}
