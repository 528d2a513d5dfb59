using Engine.UI;

namespace Client;

/// <summary>The colours in which the labels of the map tell friend from foe.</summary>
public static partial class HUDHelp
{
    private const float BadlyHurt = 0.3f, Hurt = 0.7f;

    public enum TroopCampColor
    {
        /// <summary>Of no concern to the player.</summary>
        White,

        /// <summary>Attacks the player or the alliance.</summary>
        Red,

        /// <summary>The player's own.</summary>
        Green,

        /// <summary>An ally's.</summary>
        Blue,
    }

    public static Color colorGreen => RS.green;

    public static Color colorWhite => RS.white;

    public static Color colorBlue => RS.blue;

    public static Color colorRed => RS.red;

    public static TroopCampColor GetTroopCampColor(LandObjDataBase? data)
    {
        if (data == null || FindProxy<PlayerProxy>() is not { } player)
            return TroopCampColor.White;
        if (data is IEntityOwnerData owned && owned.PlayerRid == player.Rid)
            return TroopCampColor.Green;
        if (IsOfOwnAlliance(data))
            return TroopCampColor.Blue;

        return IsThreat(data) ? TroopCampColor.Red : TroopCampColor.White;
    }

    public static Color GetTroopColor(TroopCampColor camp) => Named(camp switch
    {
        TroopCampColor.Red => ColorEnumType.LandObjName_Red,
        TroopCampColor.Green => ColorEnumType.LandObjName_Green,
        TroopCampColor.Blue => ColorEnumType.LandObjName_Blue,
        _ => ColorEnumType.LandObjName_White,
    });

    public static void SetTroopOutlineAndShadowColor(Outline? outline, Shadow? shadow, TroopCampColor camp)
    {
        var color = Named(camp switch
        {
            TroopCampColor.Red => ColorEnumType.LandObjNameOutLineAndShadow_Red,
            TroopCampColor.Green => ColorEnumType.LandObjNameOutLineAndShadow_Green,
            TroopCampColor.Blue => ColorEnumType.LandObjNameOutLineAndShadow_Blue,
            _ => ColorEnumType.LandObjNameOutLineAndShadow_White,
        });
        outline?.EffectColor = color;
        shadow?.EffectColor = color;
    }

    public static Color GetCityColor(CastleLandObjData city)
    {
        if (city.playerRid == Proxy<PlayerProxy>().Rid)
            return colorGreen;
        return IsOfOwnAlliance(city) ? colorBlue : colorWhite;
    }

    /// <summary>Fills a bar of soldiers, which turns yellow and then red as they fall.</summary>
    public static void SetBloodProgress(Slider slider, Image bar, long maxValue, long value)
    {
        (slider.MaxValue, slider.Value) = (maxValue, value);
        bar.Color = ((float)value / maxValue) switch
        {
            <= BadlyHurt => Named(ColorEnumType.BloodRed),
            <= Hurt => Named(ColorEnumType.BloodYellow),
            _ => Color.White,
        };
    }

    private static Color Named(ColorEnumType name) => ColorHelper.Instance?.GetColor(name) ?? Color.White;

    private static bool IsOfOwnAlliance(LandObjDataBase data) =>
        Proxy<PlayerProxy>().GuildId is not 0 and var alliance && TroopDataHelp.GetGuildId(data) == alliance;

    private static bool IsThreat(LandObjDataBase data)
    {
        var player = Proxy<PlayerProxy>();
        if (data is ArmyLandObjData { isRally: true })
            return Proxy<RallyTroopsProxy>().GetGuildMarchInfo(data.objectId)?.TargetData is { } rallied
                && (long)rallied.GuildId == player.GuildId;
        if (Proxy<TroopProxy>().GetPlayerArmys().Exists(army => army.AtkIdList.Contains(data.objectId)))
            return true;

        // On its way it has no enemy yet, only an order.
        var targetId = TroopDataHelp.GetTargetId(data) is not 0 and var enemy ? enemy : TroopDataHelp.GetMarchTargetId(data);
        return TroopHelp.GetLandObjData(targetId) switch
        {
            ArmyLandObjData army => army.playerRid == player.Rid || IsOfOwnAlliance(army),
            OwnedLandObjData place and (CastleLandObjData or RssCollectLandObjData) =>
                place.playerRid == player.Rid || Proxy<AllianceProxy>().IsGuildMember(place.playerRid),
            { objectType: var type } building when TroopHelp.IsAttackGuildType(type) || TroopHelp.IsStrongHoldType(type) =>
                IsOfOwnAlliance(building),
            _ => false,
        };
    }
}
