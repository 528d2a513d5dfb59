namespace Client;

/// <summary>The tabs of the alliance's research.</summary>
public static class EAllianceResearchType
{
    public const int develop = 1;
    public const int territory = 2;
    public const int war = 3;
    public const int skill = 4;
}
