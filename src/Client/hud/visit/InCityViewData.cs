namespace Client;

public enum EnumInCityViewType
{
    Share,
    World,
}

/// <summary>Whose city the banner names, and how the player has come to it.</summary>
public sealed record InCityViewData(EnumInCityViewType ViewType, long rid);
