/*
 * Gives marches their colours and icons, reads portraits, and passes changed soldier counts on to
 * the formation on the map. UpdateTroopSoldiers and ResetTroopSoldiers both have Describe write
 * the army's text anew; the first then thins the existing blocks, the second rebuilds them.
 * Colours come from one configured list, picked by camp, with white where nothing fits.
 */
using System.Globalization;

namespace Client;

// The colours, icons and figures with which marches are shown.
public static partial class TroopHelp
{
    public enum ArmyCampType
    {
        None,
        PlayerAndAlliance,
        Enemy,
        OtherAlliance,
        Monster,
    }

    public static Color GetTroopAlignColor(ArmyCampType camp)
    {
        // Needs at least four non-empty colours and ignores the third. Empty entries are removed
        // before counting, so "a||b|c|d" reads as a, b, c, d, with d for monsters.
        if (Data.Config.troopAlignColors.Split('|', StringSplitOptions.RemoveEmptyEntries) is not [var own, var enemy, _, var monster, ..])
            return Color.White;

        // None and OtherAlliance have no colour of their own.
        var html = camp switch
        {
            ArmyCampType.PlayerAndAlliance => own,
            ArmyCampType.Enemy => enemy,
            ArmyCampType.Monster => monster,
            _ => null,
        };
        return Color.TryParse(html, out var color) ? color : Color.White;
    }

    /// <summary>White for all but marches and caravans.</summary>
    public static Color GetTroopAlignColor(LandObjDataBase data)
    {
        if (data.objectType is not (RssType.Troop or RssType.Transport or RssType.Expedition))
            return GetTroopAlignColor(ArmyCampType.None);

        // A march that is neither the player's nor of the own alliance counts as Enemy;
        // OtherAlliance is not told apart here.
        var isFriend = TroopDataHelp.GetPlayerRid(data) == Proxy<PlayerProxy>().Rid || IsOfOwnAlliance(data);
        return GetTroopAlignColor(isFriend ? ArmyCampType.PlayerAndAlliance : ArmyCampType.Enemy);
    }

    public static string GetTroopHudIcon(TroopHudIconType type) => type switch
    {
        TroopHudIconType.Retreat => "ui_hud[btn_hud_1002]",
        TroopHudIconType.Stationed => "ui_hud[btn_hud_1037]",
        TroopHudIconType.Attack => "ui_hud[btn_hud_1001]",
        TroopHudIconType.Investigation => "ui_hud[btn_hud_1041]",
        TroopHudIconType.Info => "ui_hud[btn_hud_1038]",
        _ => "",
    };

    /// <summary>Thins a formation out to the soldiers that its march has now.</summary>
    public static void UpdateTroopSoldiers(ArmyLandObjData? army)
    {
        if (army == null)
            return;

        // Describe also stores the text in the army, so it is up to date even when there is no
        // troop manager to show it.
        var des = Describe(army);
        WorldMapLogicMgr.Instance.TroopMgr?.SetFormationInfo(army.objectId, des);
    }

    /// <summary>Builds the rows of a formation anew, as is needed when it gains soldiers.</summary>
    public static void ResetTroopSoldiers(ArmyLandObjData army)
    {
        // Unlike UpdateTroopSoldiers, this needs an army that is not null.
        var des = Describe(army);
        WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(army.objectId)?.ReInitRowFormation(des);
    }

    /// <summary>Reads a player's portrait, "head|frame". An id whose part is missing or no number stays as it is.</summary>
    public static (int Head, int Frame) ParseHeadIdAndFrame(ReadOnlySpan<char> portrait, int headId = 0, int frameId = 0)
    {
        var parts = portrait.Split('|');
        // A failed parse sets id to 0, so it is copied only on success. The parts are read
        // independently: "x|7" keeps the given head and sets the frame to 7.
        if (parts.MoveNext() && int.TryParse(portrait[parts.Current], CultureInfo.InvariantCulture, out var id))
            headId = id;
        if (parts.MoveNext() && int.TryParse(portrait[parts.Current], CultureInfo.InvariantCulture, out id))
            frameId = id;
        return (headId, frameId);
    }

    public static void DestroyGoChild(SceneObject parent)
    {
        // Goes over a copy, since destroying a child can change the collection being walked. The
        // parent itself stays.
        foreach (var child in parent.Children.ToArray())
            child.Destroy();
    }

    /// <summary>
    /// Writes the text into army.des as well as returning it. The current count of each kind also
    /// serves as its maximum, and an army without soldiers is described by its heroes alone.
    /// </summary>
    internal static string Describe(ArmyLandObjData army) => army.des = SquareHelper.Instance.GetMapCreateTroopDes(
        army.mainHeroId, army.deputyHeroId, army.soldiers, army.isRally ? ENMU_FORMATION_TYPE.RALLY : ENMU_FORMATION_TYPE.COMMON);
}
