/*
 * Decides which cities are in view and tells the rest of the game when one enters or leaves.
 * RefreshCityObj sorts a castle into three sets of owner ids by visibility, view level and zoom,
 * and the Remove methods take it out again; a set changes before its notice goes out. The
 * visibility tests combine the camera's viewport with the fog, and several also read the view
 * level and zoom that the class holds.
 */
using static Client.MapViewLevel;

namespace Client;

// What is in view, and the cities that enter and leave it.
public sealed partial class GlobalViewLevelMediator
{
    /// <summary>The owners of the cities in view: at the level of the city, at that or the tactical one, and from inside.</summary>
    public readonly HashSet<long> m_isViewCityID = [], m_isViewCityIDTactical = [], m_isViewCityIDDefaultView = [];

    /// <summary>
    /// While the guide runs, a castle with any other object id is ignored.
    /// </summary>
    private const long GuideCityId = 999_999_999;
    private const int YourCityText = 200034, CityOfText = 300056;

    /// <summary>The point is on screen and free of fog.</summary>
    public bool IsLodVisable(float x, float y) => IsOnScreen(x, y) && FindMediator<FogSystemMediator>()?.HasFogAtWorldPos(x, y) == false;

    /// <summary>
    /// The scene object's place goes before the data's, and the cast cuts it to whole numbers: 12.9
    /// is tested as 12.
    /// </summary>
    public bool IsLodVisable(LandObjDataBase data) => data.gameobject.OrNull()?.Position is { } place
        ? IsLodVisable((int)place.X, (int)place.Z)
        : IsLodVisable(data.objectPos.X, data.objectPos.Y);

    public bool IsCityInViewPort(float x, float y, string name = "") => m_viewLevel == City && IsOnScreen(x, y);

    public bool IsCityInViewPortTactical(float x, float y, string name = "") => m_viewLevel <= Tactical && IsOnScreen(x, y);

    /// <summary>
    /// The set may date from an earlier refresh, so the zoom is tested as well.
    /// </summary>
    public bool IsCityInView(long rid) => m_isViewCityID.Contains(rid) && m_viewDxf <= CityBoundDxf;

    public bool IsCityInViewPortCity(long rid) => m_isViewCityID.Contains(rid) && m_viewLevel < Tactical;

    /// <summary>Some of the player's city is on screen, from near.</summary>
    public bool IsPlayerCityInView()
    {
        if (m_viewDxf > m_cityBoundPresetDxf)
            return false;

        var (city, dxf) = (Proxy<CityBuildingProxy>(), World.getCurrentCameraDxf());
        // The cast keeps the fraction: sizes 3 and 2 give 1.5, not 1.
        var growth = city.GetCityAgeSize() / (float)city.GetCityAgeSize(1);
        var aspect = Math.Max(World.m_Camera.Aspect, World.m_Camera.LeastAspect);
        // The border shrinks as the camera rises: at an aspect of 2 it is about 0.82 for a dxf of
        // 100 and 0.28 for 200.
        var border = (aspect * -0.511175f) + 0.8935f + (2.889e-5f * dxf * dxf) - (0.014f * dxf) + 2.058f;
        return IsOnScreen(city.RolePos.X, city.RolePos.Y, border * growth);
    }

    /// <summary>The view is inside the player's city.</summary>
    public bool IsInSide() => IsInSide(Proxy<CityBuildingProxy>().RolePos.X, Proxy<CityBuildingProxy>().RolePos.Y);

    /// <summary>
    /// Reads the camera's present zoom, not m_viewDxf. The border is 0 at the preset bound and 0.3
    /// at half of it.
    /// </summary>
    public bool IsInSide(float x, float y) => World.getCurrentCameraDxf() is var dxf && dxf < CityBoundDxf && dxf <= m_cityBoundPresetDxf
        && IsOnScreen(x, y, (m_cityBoundPresetDxf / dxf * 0.3f) - 0.3f);

    public void RefreshCityObj(LandObjDataBase data)
    {
        if (data is not CastleLandObjData city || (GuideProxy.IsGuideing && city.objectId != GuideCityId))
            return;

        var isVisible = IsLodVisable(city);
        // A visible city is still handled at TacticsToStrategy_1, so that rising past Tactical
        // takes it out of the sets.
        if (m_viewLevel > (isVisible ? TacticsToStrategy_1 : Tactical))
            return;

        if (!isVisible || m_viewLevel != City)
        {
            RemoveViewCity(city);
        }
        else if (m_isViewCityID.Add(city.playerRid))
        {
            Log.Info($"MapViewLevel.City 城堡进入视野 {city.playerName} {city.objectId}");
            Notify(CmdConstant.CityInViewPort, city.playerRid);
        }

        // The level of the city passes this test too, so from near a visible city is in both sets.
        if (!isVisible || m_viewLevel > Tactical)
        {
            RemoveViewCityTactical(city);
        }
        else if (m_isViewCityIDTactical.Add(city.playerRid))
        {
            Log.Info($"MapViewLevel.Tactical 城堡进入视野 {city.playerName} {city.objectId}");
            Notify(CmdConstant.MapCreateOtherCity, city);
        }

        if (!isVisible || m_viewDxf > m_showCityInnerViewDxf || !IsInSide(city.objectPos.X, city.objectPos.Y))
            RemoveViewCityDefault(city);
        else if (m_isViewCityIDDefaultView.Add(city.playerRid))
            Greet(city);
    }

    public void RemoveViewCity(LandObjDataBase data)
    {
        if (data is CastleLandObjData city && m_isViewCityID.Remove(city.playerRid))
            Notify(CmdConstant.CityOutViewPort, city.playerRid);
    }

    public void RemoveViewCityTactical(LandObjDataBase data)
    {
        if (data is CastleLandObjData city)
            m_isViewCityIDTactical.Remove(city.playerRid);
    }

    public void RemoveViewCityDefault(LandObjDataBase data)
    {
        if (data is CastleLandObjData city && m_isViewCityIDDefaultView.Remove(city.playerRid))
            Notify(CmdConstant.CityOutDefaultViewPort, city.playerRid);
    }

    private static bool IsOnScreen(float x, float y, float border = 0) => Common.IsInViewPort2D(World.m_Camera, x, y, border);

    /// <summary>
    /// Runs once per entry, as RefreshCityObj calls it when the owner was newly added to the set.
    /// </summary>
    private static void Greet(CastleLandObjData city)
    {
        var isOwn = city.playerRid == Proxy<PlayerProxy>().Rid;
        var name = isOwn ? Text(YourCityText) : Text(CityOfText, UIHelper.GetPlayerName(city.playerName, city.guildAbbName));
        Tip.CreateTip(name, Tip.TipStyle.City).Show();
        Notify(CmdConstant.CityInDefaultViewPort, city.playerRid);
    }

    /// <summary>A reconnect forgets them without a word, and they may not be there afterwards.</summary>
    private void LeaveForeignCities()
    {
        // The list must be made before the set changes: it is read again for the notices, when the
        // set no longer holds these owners.
        var owners = m_isViewCityIDDefaultView.Where(rid => rid != Proxy<PlayerProxy>().Rid).ToList();
        m_isViewCityIDDefaultView.ExceptWith(owners);
        owners.ForEach(rid => Notify(CmdConstant.CityOutDefaultViewPort, rid));
    }
}
