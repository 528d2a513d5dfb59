/*
 * Turns the words of a script into objects and places of the world map, for its readings, for the
 * camera and for callers that need a position. All filters the client's map objects by kind, and
 * the readings, Nearest, PlaceOf, RoomOn and Look build on it. Nearness is measured from the
 * middle of the view, so the same word can mean another object once the camera has moved. A word
 * that is no known kind throws a ScriptException instead of finding nothing.
 */
using System.Globalization;
using System.Numerics;
using Client;
using Tables;

namespace Launcher;

/// <summary>
/// The objects of the world map, as a script names them: by a kind, which can end with a level, as in "barbarian3", and begin with whose it
/// is, as in "foreign-city".
/// </summary>
internal static class MapObjects
{
    private const string Allied = "allied-", Foreign = "foreign-";

    private static WorldMainCamera Eye => WorldMainCamera.Instance!;

    public static void AddTo(ScriptNumbers numbers)
    {
        numbers.Readings["known"] = kind => All(kind).Count();
        numbers.Readings["models"] = kind => All(kind).Count(HasModel);
        numbers.Readings["icons"] = kind => All(kind).Count(data => IsDrawn(Proxy<TinyHudProxy>().GetTinyHudViewObj(data.objectId)));
        numbers.Readings["walking"] = kind => All(kind).Count(data => IsOnScreen(data) && data.gameobject!.Get<MapFormation>() != null
            && TroopDataHelp.GetFormationState(data) == ENMU_FORMATION_STATE.MOVE);
        numbers.Readings["fogged"] = kind => All(kind).Count(IsUnderFog);
        // An icon counts here as soon as its view object exists, while "icons" also wants it
        // drawn.
        numbers.Readings["leaking"] = kind => All(kind).Count(data =>
            IsUnderFog(data) && (HasModel(data) || Proxy<TinyHudProxy>().GetTinyHudViewObj(data.objectId) != null));
        numbers.Readings["object"] = kind => Nearest(kind)?.objectId ?? 0;
    }

    /// <summary>Where the one stands that is nearest to the middle of the screen; null while it has no scene object.</summary>
    public static Vector3? PlaceOf(string kind) => Nearest(kind)?.gameobject.OrNull()?.Position;

    /// <summary>The ground with room for a city that is nearest to the middle of the screen, on "own", "foreign" or "free" land.</summary>
    public static Vector3? RoomOn(string land)
    {
        // Candidates lie 3 apart and up to 60 steps out, so the search covers 180 units each way
        // in 121 by 121 spots.
        const int Step = 3, Reach = 60;
        const float Room = 8, Ground = 6;
        var (middle, own, territory) = (Eye.GetViewCenter(), Proxy<PlayerProxy>().GuildId, Proxy<TerritoryProxy>());
        Func<long, bool> isMeant = land switch
        {
            "own" => holder => holder == own,
            "foreign" => holder => holder != 0 && holder != own,
            "free" => holder => holder == 0,
            _ => throw new ScriptException($"\"{land}\" is no kind of land."),
        };
        // The corners of a 16 by 16 square around the spot; the land must be of the meant kind at
        // all four.
        List<Vector2> corners = [new(-Room), new(Room), new(-Room, Room), new(Room, -Room)];
        var taken = All("").Select(GroundUnder).ToList();
        var blocked = new BlockedGround(Assets.Require<TextAsset>(MapFile.BlockedGround).Bytes);
        var steps = Enumerable.Range(-Reach, (2 * Reach) + 1).ToList();
        // Rounding puts the spots on multiples of 3: a middle of (100, 50) gives (99, 51) as the
        // centre of the grid. The tests for objects, blocked ground and fog follow the sorting, so
        // they run from the nearest spot outwards and stop at the first that passes.
        var spots = steps.SelectMany(_ => steps, (x, y) => (Vector2.Round(middle / Step) + new Vector2(x, y)) * Step)
            .Where(spot => corners.TrueForAll(corner => isMeant(territory.GetGuildIdByPos(spot.X + corner.X, spot.Y + corner.Y))))
            .OrderBy(spot => Vector2.Distance(spot, middle))
            .Where(spot => taken.TrueForAll(other => Vector2.Distance(other, spot) > Room) && !blocked.Touches(spot, Ground)
                && !Global<FogSystemMediator>().HasFogAtWorldPos(spot.X, spot.Y));
        // The array keeps "no spot" apart from a spot at (0, 0), which a default Vector2 would
        // not.
        return spots.Take(1).ToArray() is [var found] ? PosHelper.UnitV2ToClientUnitV3(found) : null;
    }

    /// <summary>Puts the camera over a map position "x,y", a place as "near:x,y" and "land:free", or the nearest object of a kind.</summary>
    public static void Look(ScriptDriver driver, string[] words)
    {
        Vector2? place = null;
        // The search is repeated until it finds something, and the first place found is kept, even
        // if the object moves on meanwhile.
        driver.WaitUntil(() => (place ??= Find(words[0])) != null, () => $"the client knows no {words[0]}.");
        Eye.ViewTerrainPos(place!.Value.X, place.Value.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        if (words is [_, var zoom])
            Eye.SetCameraDxf(Number(zoom), WorldMainCamera.INVALID_FLOAT_VALUE);
        driver.Pause(0.1);

        // The prefixes are tested before the comma, because "near:3,4" also splits into two there
        // and "near:3" would fail to parse as a number.
        static Vector2? Find(string what) => what.Split(':') switch
        {
            ["land", var land] => RoomOn(land)?.XZ(),
            ["near", var offset] => MarchReadings.Near(offset),
            _ when what.Split(',') is [var x, var y] => new Vector2(Number(x), Number(y)) * PosHelper.Const6,
            _ => Nearest(what) is { } found ? GroundUnder(found) : null,
        };

        static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The first renderer found decides for the whole object; null, an inactive object or one
    /// without a renderer is not drawn.
    /// </summary>
    private static bool IsDrawn(SceneObject? shown) => shown is { Active: true } && shown.GetInChildren<Renderer>() is { Enabled: true };

    private static bool HasModel(LandObjDataBase data) => IsDrawn(data.gameobject.OrNull());

    /// <summary>
    /// HasModel has to come first: it is false without a scene object, so the position here and the
    /// Get in "walking" have one to work on.
    /// </summary>
    private static bool IsOnScreen(LandObjDataBase data) => HasModel(data) && Common.IsInViewPort(null, data.gameobject!.Position);

    /// <summary>What moves may step under the fog's edge.</summary>
    private static bool IsUnderFog(LandObjDataBase data) =>
        data is not MovingLandObjData && Global<FogSystemMediator>().HasFogAtWorldPos(data.objectPos.X, data.objectPos.Y);

    /// <summary>
    /// Falls back on the position in the data, so objects without a scene object can be measured
    /// too.
    /// </summary>
    private static Vector2 GroundUnder(LandObjDataBase data) => data.gameobject.OrNull()?.Position.XZ() ?? data.objectPos;

    private static LandObjDataBase? Nearest(string kind) =>
        All(kind).MinBy(data => Vector2.Distance(GroundUnder(data), Eye.GetViewCenter()));

    private static IEnumerable<LandObjDataBase> All(string kind)
    {
        if (kind.StartsWith(Allied, StringComparison.Ordinal))
            return All(kind[Allied.Length..]).Where(IsAllied);
        // The rest is read as a kind of its own, so "foreign-city3" is "city3" without the allied
        // ones. What belongs to no guild counts as foreign here, unlike the "foreign" land of
        // RoomOn.
        if (kind.StartsWith(Foreign, StringComparison.Ordinal))
            return All(kind[Foreign.Length..]).Where(data => !IsAllied(data));

        // Cuts off the level: "barbarian3" gives "barbarian". An empty kind leaves an empty name,
        // which means all objects.
        var name = kind.TrimEnd([.. "0123456789"]);
        Func<LandObjDataBase, bool> isMeant = name switch
        {
            "" => _ => true,
            "mine" => data => data is RssCollectLandObjData,
            "home" => data => data is CastleLandObjData { isPlayerHave: true },
            "city" => data => data is CastleLandObjData { isPlayerHave: false },
            "march" => data => data is ArmyLandObjData { isPlayerHave: true },
            "stranger" => data => data is ArmyLandObjData { isPlayerHave: false },
            "point" => data => data is GuildResPointLandObjData,
            _ => Is(name switch
            {
                "food" => RssType.Farmland,
                "gems" => RssType.Gem,
                "barbarian" => RssType.Monster,
                "fort" => RssType.BarbarianCitadel,
                "pass" => RssType.CheckPoint,
                "temple" => RssType.HolyLand,
                _ => Enum.TryParse(name, ignoreCase: true, out RssType type) ? type : throw new ScriptException($"\"{name}\" is no kind."),
            }),
        };
        // With no level in the kind, name and kind are equal and any level passes; "barbarian3"
        // passes only where the level is 3.
        return Proxy<LandObjNodeProxy>().GetLandObjDatas<LandObjDataBase>()
            .Where(data => isMeant(data) && (name == kind || kind == $"{name}{data.Level.Value}"));

        static Func<LandObjDataBase, bool> Is(RssType type) => data => data.objectType == type;

        // The test for more than 0 keeps objects without a guild from passing as allied when the
        // player's own GuildId is 0.
        static bool IsAllied(LandObjDataBase data) =>
            data is OwnedLandObjData { guildId: > 0 and var alliance } && alliance == Proxy<PlayerProxy>().GuildId;
    }
}
