using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>Shows which cities burn or are attacked: from near on each building, from afar as one fire.</summary>
public static class CityFires
{
    private const string Flame = "Fire";
    private const int SmokeLevel = 7;

    /// <summary>The one fire is a building's, as large as the town hall is drawn from afar.</summary>
    private const float WholeFireScale = 5;

    private static long OwnRid => Proxy<PlayerProxy>().Rid;

    /// <summary>As the zoom asks; nothing where cities are not drawn.</summary>
    public static void SetCityFireState(CityObjData? city)
    {
        if (city != null && View.GetViewLevel() is MapViewLevel.City or MapViewLevel.Tactical)
            SetCityFireState(city, show: !IsNearTo(city));
    }

    /// <param name="city">Nothing happens before it has its root.</param>
    /// <param name="show">Whether the one fire stands for those of the buildings.</param>
    public static void SetCityFireState(CityObjData? city, bool show)
    {
        if (city?.go is not { } root)
            return;

        ShowWholeFire(city, root, show);
        if (city.rid != OwnRid)
        {
            ShowOthersFires(city, show);
        }
        else if (show)
        {
            foreach (var anchor in city.GetMaxBuildingObjDataByType(TownCenter)?.t_effects ?? [])
                anchor.OrNull()?.Find(Flame)?.SetActive(false);
        }
        else
        {
            Notify(CmdConstant.CityFireStateChange);
            SetFireState();
        }
    }

    /// <summary>The player's own buildings. A fire is set out once, also across a restart: after that only the wall is lit again.</summary>
    public static void SetFireState()
    {
        if (City.MyCityObjData is not { } city)
            return;

        var (stateKey, timeKey) = ($"Firestate_{Proxy<PlayerProxy>().StoredName}", $"BurnTime_{Proxy<PlayerProxy>().StoredName}");
        if (city.fireState != FireState.FIRED)
        {
            PutOut(city);
            Preferences.SetInt(stateKey, 0);
            return;
        }

        if (Preferences.GetInt(stateKey) == 0 || Preferences.GetInt(timeKey) < (int)city.EndBurnTime)
        {
            Preferences.SetInt(timeKey, (int)city.EndBurnTime);
            Preferences.SetInt(stateKey, 1);
            Spread(city.buildingList.Values, isCityView: true);
            Global<CityGlobalMediator>().CreateRunCitizen();
        }

        city.GetMaxBuildingObjDataByType(CityWall)?.SetfireState(FireState.FIRED);
        ShowFlames(city);
    }

    /// <summary>Chooses the buildings of another player's city that burn.</summary>
    public static void FireOtherCityBuilding(CityObjData? city)
    {
        if (city?.go == null || !View.IsCityInViewPortTactical(city.pos.X, city.pos.Y, ""))
            return;
        if (city.fireState != FireState.FIRED)
        {
            PutOut(city);
            return;
        }

        Spread(city.buildingList.Values, View.GetViewLevel() == MapViewLevel.City);
        city.GetMaxBuildingObjDataByType(CityWall)?.SetfireState(FireState.FIRED);
        ShowFlames(city);
    }

    /// <summary>
    /// Sets the first few buildings of a burning city on fire, and puts out the others. Towers, trees and roads are left.
    /// </summary>
    /// <param name="isCityView">Without it only the wall is touched.</param>
    public static void Spread(IEnumerable<BuildingObjData> buildings, bool isCityView)
    {
        var burning = 0;
        foreach (var building in buildings)
        {
            if (building.type == CityWall)
                building.SetfireState(FireState.NONE);
            else if (isCityView && building.type is not (GuardTower or >= Road))
                building.SetfireState(burning++ < Data.Config.buildBurnNum ? FireState.FIRED : FireState.NONE);
        }
    }

    /// <summary>The wall of a city that does not burn smokes while it is attacked.</summary>
    public static void CheckCityWallSmoke(long rid)
    {
        if (City.GetCityObjData(rid) is not { castleLandObjData: { } castle, fireState: not FireState.FIRED } city
            || city.GetMaxBuildingObjDataByType(CityWall) == null)
            return;

        city.fireState = castle.IsBattle ? FireState.SMOKE : FireState.NONE;
        PutOut(city);
    }

    private static void ShowWholeFire(CityObjData city, SceneObject root, bool show)
    {
        var isBurning = city.fireState == FireState.FIRED;
        if (isBurning && !city.isPlayingFireSound)
            AudioManager.Instance.Play3DSound(AudioEvent.BuildingFire, root);
        else if (!isBurning && city.isPlayingFireSound)
            AudioManager.Instance.Stop3DSound(AudioEvent.BuildingFire, root);
        city.isPlayingFireSound = isBurning;

        var fire = CityEffects.GetEffect(Flame, city.transform_effect);
        city.fireobjState = isBurning && fire != null ? FireState.FIRED : FireState.NONE;
        if (!isBurning)
            CoreUtils.assetService.Destroy(fire);
        else if (fire != null)
            fire.SetActive(show);
        else if (!city.fireLoading)
            LoadWholeFire(city, root);
    }

    private static void LoadWholeFire(CityObjData city, SceneObject root)
    {
        (city.fireLoading, city.transform_effect) = (true, city.transform_effect.OrNull() ?? CityEffects.NewHolder("effect", root));
        CityEffects.AddEffect(RS.FireName[BuildingObjData.FireNum - 1], city.transform_effect, fire =>
        {
            (city.fireLoading, fire.Name, fire.LocalScale) = (false, Flame, new Vector3(WholeFireScale));
            ShowWholeFire(city, root, !IsNearTo(city));
        });
    }

    private static void ShowOthersFires(CityObjData city, bool show)
    {
        if (show)
        {
            foreach (var building in city.buildingList.Values.Where(building => BuildingRules.TakesCells(building.type)))
                building.DestroyFireObj();
        }
        else if (city.fireState != FireState.FIRED)
        {
            PutOut(city);
        }
        else
        {
            FireOtherCityBuilding(city);
            city.GetMaxBuildingObjDataByType(CityWall)?.SetfireState(FireState.FIRED);
            ShowFlames(city);
        }
    }

    /// <summary>Leaves only the smoke of a wall that is attacked.</summary>
    private static void PutOut(CityObjData city)
    {
        foreach (var building in city.buildingList.Values)
        {
            if (building.type == CityWall && city.fireState == FireState.SMOKE)
            {
                if (building.fireFightingNum != SmokeLevel)
                    building.DestroyFireObj();
                building.SetfireState(FireState.FIRED, SmokeLevel);
                building.UpdateFireStateShow();
            }
            else if (building.fireState != FireState.NONE || building.fireObjState != FireState.NONE)
            {
                building.DestroyFireObj();
            }
        }
    }

    private static void ShowFlames(CityObjData city)
    {
        foreach (var building in city.buildingList.Values.Where(building => building.type < Road))
            building.UpdateFireStateShow();
    }
}
