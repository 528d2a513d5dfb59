using static Client.RssType;

namespace Client;

/// <summary>The ids of <see cref="AllianceBuildingTypeDefine"/>.</summary>
public static class AllianceBuildingType
{
    public const int Center = 1;
    public const int Fortress1 = 2;
    public const int Flag = 3;
    public const int FoodPoint = 4;
    public const int WoodPoint = 5;
    public const int StonePoint = 6;
    public const int GoldPoint = 7;
    public const int FoodCenter = 8;
    public const int WoodCenter = 9;
    public const int GoldCenter = 10;
    public const int GemCenter = 11;
    public const int Fortress2 = 12;

    /// <summary>The kind of each, in the order of the ids.</summary>
    public static readonly RssType[] Kinds =
    [
        GuildCenter, GuildFortress1, GuildFlag, GuildFood, GuildWood, GuildStone, GuildGold, GuildFoodResCenter, GuildWoodResCenter,
        GuildGoldResCenter, GuildGemResCenter, GuildFortress2,
    ];

    /// <summary>0 for an object that is no building of an alliance. Holy lands and passes are garrisoned like the centre.</summary>
    public static int Of(RssType objectType) => objectType is CheckPoint or HolyLand ? Center : Array.IndexOf(Kinds, objectType) + 1;
}
