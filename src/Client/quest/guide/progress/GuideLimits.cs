using static Client.GuideProxy;

namespace Client;

/// <summary>What the rest of the game does otherwise while the guide leads a new player.</summary>
public static class GuideLimits
{
    /// <summary>Offers, news and hints wait: a newcomer hears of one thing at a time.</summary>
    public static bool HoldsBackNews => IsGuideing;

    /// <summary>City, map and windows stay as the guide has set them up, whatever happens to the link or to the city's place.</summary>
    public static bool KeepsWorld => IsGuideing;

    /// <summary>The map is a stage: of what is not the player's it shows only the guide's own marches, which no server knows.</summary>
    public static bool StagesMap => IsGuidingShieldMapObject;

    /// <summary>The guide decides what the screen shows, and what closes it.</summary>
    public static bool RulesScreen => IsGuideing;

    /// <summary>Only the guide moves the camera, and as near to the ground as it likes.</summary>
    public static bool LeadsCamera => IsGuideing;

    /// <summary>What it points at answers at once, also in the middle of an animation or out of sight.</summary>
    public static bool TakesAnyTap => IsGuideing;

    /// <summary>The golden chest is free, and its show cannot be skipped.</summary>
    public static bool StagesTavern => IsGuideing;

    /// <summary>How many marches can be out at once.</summary>
    public static int MarchSlots => IsGuideing ? 1 : ArmyFigures.Slots();

    /// <summary>The side of somebody else's march. A newcomer meets only friends.</summary>
    public static HUDHelp.TroopCampColor CampOf(LandObjDataBase? march) =>
        IsGuideing ? HUDHelp.TroopCampColor.Blue : HUDHelp.GetTroopCampColor(march);
}
