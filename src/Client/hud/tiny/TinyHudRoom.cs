using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// Keeps the map's labels and icons off each other and off the controls: what matters less steps aside, or fades until there is room again.
/// From farthest away one flag stands for all that an alliance has built, and tells the number of its cities.
/// </summary>
internal sealed class TinyHudRoom
{
    private const int FramesApart = 6;

    /// <summary>What is shown may lie so far under another, in shares of its lesser side; what has faded needs so many canvas units of air.</summary>
    private const float Tolerance = 0.17f, Air = 5;

    /// <summary>A label is lost under a control once so much of it is.</summary>
    private const float Lost = 0.3f;

    /// <summary>The player's own always stay.</summary>
    private const int Own = 100, OwnFlag = 90, Flag = 80, Holy = 50, Stronghold = 40, Ally = 30, City = 20, Other = 10;

    /// <summary>
    /// Where a flag may stand if there is no room over its building, nor under it: in its own widths and heights, the nearest first.
    /// </summary>
    private static readonly Vector2[] s_asides =
    [
        new(0, -1), new(0, 1), new(0.6f, 0), new(-0.6f, 0), new(0.6f, 1), new(-0.6f, 1), new(0.6f, -1), new(-0.6f, -1), new(0, -2),
        new(0, 2), new(0.9f, 0), new(-0.9f, 0), new(0.6f, -2), new(-0.6f, -2), new(0.6f, 2), new(-0.6f, 2),
    ];

    private readonly List<Claim> m_claims = [];
    private readonly List<Claim> m_settled = [];
    private readonly List<Rect> m_controls = [], m_names = [], m_portraits = [], m_plates = [];
    private readonly List<(Rect Place, float Z)> m_buildings = [];
    private readonly Dictionary<long, int> m_cities = [];
    private readonly Dictionary<long, LodPopDataContent> m_seats = [];
    private int m_frame;

    public void Arrange(Dictionary<long, LodPopViewData> elements, MapViewLevel level)
    {
        if (level < MapViewLevel.Tactical || m_frame++ % FramesApart != 0)
            return;

        var projection = new HudProjection(Common.GetLodDistance());
        CountCities(elements, level);
        Global<TroopHUDMediator>().AddPortraits(m_portraits);
        foreach (var element in elements.Values)
        {
            if (level == MapViewLevel.Tactical && WidthOf(element.dataContent.landObjData) is > 0 and var width)
            {
                var place = element.dataContent.GetPosValue();
                m_buildings.Add((Outline(place, width, projection), place.Z));
            }

            for (var row = 0; row < element.lstViewContent.Length; row++)
            {
                if (element.lstViewContent[row] is { obj: not null } view && view.config.Holds(level) && !IsMerged(element.dataContent, view))
                    m_claims.Add(new(element.dataContent, view, row, RankOf(element.dataContent, view), view.Extent(projection)));
            }
        }

        m_claims.Sort(static (a, b) => (b.Rank, a.Data.cacheObjectId, b.Row).CompareTo((a.Rank, b.Data.cacheObjectId, a.Row)));
        ScreenEdge.AddControls(m_controls, CoreUtils.uiManager.GetCanvas().RectTransform.Rect);
        TinyHudHelper.Levels.KeepProvinceNamesClear(m_controls, m_names, projection);
        LodPopDataContent? faded = null;
        foreach (ref readonly var claim in CollectionsMarshal.AsSpan(m_claims))
        {
            // The icon of an object comes first, and its labels go with it.
            var isFree = claim.Data != faded && !IsCovered(claim) && Settle(claim);
            claim.View.MakeWay(claim.Data, !isFree);
            if (!isFree && claim.View is TinyHudIcon)
                faded = claim.Data;
            if (isFree && IsPlate(claim.View))
                m_plates.Add(claim.Place);
        }

        Global<TroopHUDMediator>().KeepNamesClear(m_plates);
        m_claims.Clear();
        m_settled.Clear();
        m_controls.Clear();
        m_names.Clear();
        m_portraits.Clear();
        m_plates.Clear();
        m_buildings.Clear();
    }

    /// <summary>Whether it is the name of a city or building.</summary>
    private static bool IsPlate(LodPopViewContent view) => view is TinyHudCityHud_1 or TinyHudGuildBuildHud_1 or TinyHudStrongHoldHud;

    /// <summary>What a large building takes of the ground, in client units.</summary>
    private static float WidthOf(LandObjDataBase data) => data switch
    {
        CastleLandObjData => 4.1f,
        GuildFortLandObjData => 4.6f,
        _ => 0,
    };

    /// <summary>On the canvas; without the corners, where one sees past its walls.</summary>
    private static Rect Outline(Vector3 place, float width, in HudProjection projection)
    {
        const float Beside = 0.42f, Below = 0.2f, Above = 0.75f;
        var middle = projection.ToCanvas(place);
        var size = projection.ToCanvas(place + (Vector3.UnitX * width)).X - middle.X;
        return Rect.FromCorners(middle - (new Vector2(Beside, Below) * size), middle + (new Vector2(Beside, Above) * size));
    }

    private static int RankOf(LodPopDataContent data, LodPopViewContent view)
    {
        if (TinyHudHelper.IsPlayer(data.cityRid) || TinyHudHelper.IsPlayer(data.armyRid))
            return Own;

        var isAllied = TinyHudHelper.IsOwnAlliance(data.guildId);
        return data.landObjData switch
        {
            _ when view is TinyHudGuildBuildHud_2 => isAllied ? OwnFlag : Flag,
            HolyLandObjData place => Holy + TinyHudStrongHoldHud.LevelOf(place),
            GuildFortLandObjData => Stronghold,
            CastleLandObjData => isAllied ? Ally : City,
            _ => Other,
        };
    }

    /// <summary>From farthest away, another building of the alliance has its flag.</summary>
    private bool IsMerged(LodPopDataContent data, LodPopViewContent view)
    {
        if (view is not TinyHudGuildBuildHud_2 flag)
            return false;

        var seat = m_seats.GetValueOrDefault(data.guildId);
        flag.ShowCities(data, seat == data ? m_cities.GetValueOrDefault(data.guildId) : 0);
        if (seat == null || seat == data)
            return false;

        view.MakeWay(data, true);
        return true;
    }

    /// <summary>The flag stands over the alliance's keep or, if that is out of sight, over its oldest fortress.</summary>
    private void CountCities(Dictionary<long, LodPopViewData> elements, MapViewLevel level)
    {
        m_cities.Clear();
        m_seats.Clear();
        if (level < MapViewLevel.Nationwide)
            return;

        foreach (var element in elements.Values)
        {
            var data = element.dataContent;
            if (data.landObjData is CastleLandObjData { guildId: > 0 } city)
                CollectionsMarshal.GetValueRefOrAddDefault(m_cities, city.guildId, out _)++;
            else if (data.landObjData is GuildFortLandObjData && Array.Exists(element.lstViewContent, IsLoadedFlag))
                Seat(data);
        }

        static bool IsLoadedFlag(LodPopViewContent view) => view is TinyHudGuildBuildHud_2 { obj: not null };
    }

    private void Seat(LodPopDataContent building)
    {
        ref var seat = ref CollectionsMarshal.GetValueRefOrAddDefault(m_seats, building.guildId, out _);
        if (seat == null || (building.objectType, building.cacheObjectId).CompareTo((seat.objectType, seat.cacheObjectId)) < 0)
            seat = building;
    }

    /// <summary>
    /// The name of a city or building makes way for the portrait of a march. The level of what stands behind a large building would be
    /// taken for the building's own.
    /// </summary>
    private bool IsCovered(in Claim claim)
    {
        if (IsPlate(claim.View))
        {
            foreach (var portrait in m_portraits)
            {
                if (portrait.Overlaps(claim.Place))
                    return true;
            }
        }
        else if (claim.View is TinyHudRssHud_1 or TinyHudBarbarianHud_1 or TinyHudBarbarCityHud_1)
        {
            foreach (var (place, z) in m_buildings)
            {
                if (z < claim.Data.cacheZ && place.Contains(claim.Place.Center))
                    return true;
            }
        }

        return false;
    }

    private bool Settle(in Claim claim)
    {
        if (claim.View is TinyHudGuildBuildHud_2 { hud: not null } flag)
            return StepAside(claim, flag);

        if (claim.Rank < Own && !IsFree(claim, claim.Place, claim.View.GivesWay))
            return false;

        m_settled.Add(claim);
        return true;
    }

    private bool StepAside(in Claim claim, TinyHudGuildBuildHud_2 flag)
    {
        const int Over = 0, Under = 1, Aside = 2;
        var (home, icon) = (claim.Place, IconOf(claim.Data));
        for (var stand = Over; stand < Aside + s_asides.Length; stand++)
        {
            var step = stand switch
            {
                Over => Vector2.Zero,
                Under => new Vector2(0, icon.Y - Air - home.YMax),
                _ => s_asides[stand - Aside] * (home.Size + new Vector2(Air)),
            };
            var place = new Rect(home.Min + step, home.Size);
            if (!IsFree(claim, place, needsAir: stand != flag.Stand || flag.GivesWay))
                continue;

            // One that stands for a whole alliance may cover its icon, which then fades.
            if (stand >= Aside && !m_seats.ContainsKey(claim.Data.guildId) && icon.Overlaps(place))
                continue;

            (flag.Stand, flag.hud!.Aside) = (stand, step);
            m_settled.Add(claim with { Place = place, IsAside = stand >= Aside });
            return true;
        }

        return false;
    }

    private Rect IconOf(LodPopDataContent data)
    {
        foreach (ref readonly var claim in CollectionsMarshal.AsSpan(m_claims))
        {
            if (claim.Data == data && claim.View is TinyHudIcon)
                return claim.Place;
        }

        return default;
    }

    private bool IsFree(in Claim claim, Rect place, bool needsAir)
    {
        var margin = needsAir ? Air : -Tolerance * Math.Min(place.Width, place.Height);
        var needed = new Rect(place.Min - new Vector2(margin), place.Size + new Vector2(2 * margin));
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(m_settled))
        {
            if ((other.Data != claim.Data || other.IsAside) && other.Place.Overlaps(needed))
                return false;
        }

        if (claim.View is TinyHudIcon)
            return true;

        foreach (var name in m_names)
        {
            if (name.Overlaps(needed))
                return false;
        }

        foreach (var control in m_controls)
        {
            if (control.Intersect(place).Size is var hidden && hidden.X * hidden.Y > Lost * place.Width * place.Height)
                return false;
        }

        return true;
    }

    private readonly record struct Claim(LodPopDataContent Data, LodPopViewContent View, int Row, int Rank, Rect Place, bool IsAside = false);
}
