namespace Client;

/// <summary>How much a scout has made out of an army.</summary>
public enum ArmySumShowLevel
{
    None,

    /// <summary>That there is one, if so much.</summary>
    Level1,

    /// <summary>Roughly how many.</summary>
    Level2,

    /// <summary>And of which kinds.</summary>
    Level3,

    /// <summary>Exactly how many.</summary>
    Level4,
}
