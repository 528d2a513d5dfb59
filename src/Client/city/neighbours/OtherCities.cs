/*
 * Creates, refreshes, moves and removes the scene objects of other players' cities. Show and
 * Update lead to CreateCityBuildingContainer, which loads a root and then fills it with the known
 * buildings, or with a lone town hall while the building list is empty. OnInView asks the server
 * for the buildings of a city that the camera is close to, and OnCityInfo stores the reply. Models
 * arrive in callbacks, so these check again that the city, the building and the wanted model are
 * still the same. Progress is kept in the castle's LoadStatus, the city's go and the building's
 * isSceneObjectLoading.
 */
using Protomsg;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The cities of other players: only a town hall at first, and all their buildings once the player looks into one.</summary>
internal sealed class OtherCities(CitySounds sounds)
{
    private const double LandingSeconds = 3;

    /// <summary>Each city that comes into view lands there.</summary>
    public bool m_showDownAnim;

    private static long OwnRid => Player.Rid;

    /// <summary>The name of a model.</summary>
    public static string NameOf(EnumCityBuildingType type, long rid) => $"{type}_other_{rid}";

    public static void OnCityInfo(MsgGS2CLQueryKingdomPlayerCityInfoReply reply)
    {
        // A reply without a map leaves the buildings known so far as they are.
        if (reply.Map != null)
            City.UpdateOtherBuildingInfo((long)reply.PlayerId, reply.Map);
    }

    public static void TakeBurnTimes(CityObjData city)
    {
        if (city.rid != OwnRid && city.castleLandObjData is { } castle)
            (city.BeginBurnTime, city.EndBurnTime) = (castle.startBurnTime, castle.endBurnTime);
    }

    public static void RemoveCityObjData(long rid)
    {
        if (rid == OwnRid || City.GetCityObjData(rid) is not { } city)
            return;

        if (city.go is { } root)
        {
            // The lift-off effect needs the place of a city that still stands, so it comes before
            // OnRemove. A city without a root just loses its record.
            LiftOff(root.Position);
            city.OnRemove();
        }

        City.RemoveCity(rid);
    }

    public static void OnAdded(CastleLandObjData castle)
    {
        // The record is stored first so that the lookup below already finds this castle's city.
        City.AddCityObjData(castle);

        // The player's own city may stand before the map tells of it.
        if (City.GetCityObjData(castle.playerRid) is not { go: { } root } city)
            return;

        city.SetSceneObject(root);
        CityEffects.AddBuffEffect(city);
    }

    public static void OnBurnTimeChange(CityObjData city)
    {
        // Another player's city needs a root before it can show burning buildings and running
        // citizens.
        if (city.rid != OwnRid && city.go != null)
        {
            CityFires.FireOtherCityBuilding(city);
            city.CreateRunCitizen();
        }

        // The player's own city waits until it has finished loading; other cities get their fire
        // state at once.
        if (city.rid != OwnRid || PlayerProxy.LoadCityFinished)
            CityFires.SetCityFireState(city);
    }

    public static void OnMoved(CityObjData city)
    {
        if (city.castleLandObjData is not { } castle)
            return;

        City.AddCityObjData(castle);
        MoveOtherCity(city);
    }

    /// <summary>The land around a city makes room.</summary>
    public static void Settle(long cityId, Vector2 place) =>
        TerrainManager.Instance?.AddCity($"{cityId}", place.X, place.Y, TerrainManager.Clearing);

    /// <summary>Hides a city behind the dust of its landing.</summary>
    public static void Land(SceneObject root, Action? landed = null)
    {
        root.SetActive(false);
        CityEffects.Land(root.Position);
        // Delegates run in the order they are joined, so landed is called after the root is
        // visible again. A null landed adds nothing.
        Timer.Start(LandingSeconds, (() => root.SetActive(true)) + landed, owner: root);
    }

    /// <summary>A city has come into view.</summary>
    public void Show(CastleLandObjData castle)
    {
        if (City.GetCityObjData(castle.playerRid) is not { } city)
            return;

        // A status of None means that no root has been asked for yet, so the city is built now.
        // Otherwise just its fire state is brought up to date.
        if (city.rid != OwnRid && city.castleLandObjData?.LoadStatus == LandObjLoadStatus.None)
            CreateCityBuildingContainer(city);
        else if (city.rid != OwnRid || PlayerProxy.LoadCityFinished)
            CityFires.SetCityFireState(city);
    }

    /// <summary>A city's level has changed. One that has not been seen yet is built when it comes into view.</summary>
    public void Update(CastleLandObjData castle)
    {
        City.AddCityObjData(castle);
        // A city that is still Loading is skipped: its callback reads AgeType when the root
        // arrives, and so picks up the new level by itself.
        if (PlayerProxy.LoginInitIsFinish && !GuideLimits.StagesMap && castle.playerRid != OwnRid
            && (castle.LoadStatus == LandObjLoadStatus.Loaded || (castle.LoadStatus == LandObjLoadStatus.None && View.IsLodVisable(castle))))
            CreateCityBuildingContainer(City.GetCityObjData(castle.playerRid)!);
    }

    /// <summary>Gives each building the model that it should have. Without a root that happens when the root has come.</summary>
    public void CreateOtherCity(CityObjData city)
    {
        if (city.go is not { } root || city.rid == OwnRid)
            return;

        // The extra one belongs to the Count() after the loop, so ShowView cannot run before the
        // loop is through, and a city with an empty list still gets it. With three buildings, two
        // of them standing, the count goes from 4 to 2 in the loop, to 1 after it, and to 0 when
        // the last model arrives.
        var awaited = city.buildingList.Count + 1;
        foreach (var building in city.buildingList.Values.ToList())
            CreateOtherCityBuilding(city, building, root, Count);
        Count();

        void Count()
        {
            // The root may have been destroyed while the models were loading.
            if (--awaited == 0 && root.Exists())
                ShowView(city);
        }
    }

    public void OnLevelChange()
    {
        if (View.GetViewLevel() != MapViewLevel.City)
            return;

        // Iterates over a copy, so the set may change while OnInView runs.
        foreach (var rid in View.m_isViewCityID.ToList())
            OnInView(rid);
    }

    /// <summary>A city is near enough to be looked into.</summary>
    public void OnInView(long rid)
    {
        // The music check comes before the return, so it covers the player's own city too.
        sounds.CheckShowCountryBgm(rid);
        if (rid == OwnRid || !View.IsCityInViewPortCity(rid))
            return;

        if (City.GetCityObjData(rid) is { } city)
        {
            // What is already there is shown at once, even if fresh details are about to be
            // requested.
            if (city.go != null)
                ShowView(city);
            if (!city.NeedRefresh())
                return;

            // The city is marked before the request goes out. A rid without a city record skips
            // both checks and goes straight to the request.
            city.SetIsGetDetailInfo();
        }

        Send(new MsgCL2GSQueryKingdomPlayerCityInfoRequest { PlayerId = (ulong)rid });
    }

    internal static void MoveOtherCity(CityObjData? city)
    {
        if (city?.castleLandObjData is not { } castle)
            return;
        if (city.go is not { } root)
        {
            // Without a root there is nothing to move: the land is cleared at the new place, and
            // if that place is in view the city's creation is asked for.
            Settle();
            if (View.IsCityInViewPortTactical(castle.objectPos.X, castle.objectPos.Y, ""))
                Notify(CmdConstant.MapCreateOtherCity, castle);
            return;
        }

        if (root.Position != castle.Pos.Value)
        {
            // LiftOff gets the old position, so it must run before the root is moved.
            LiftOff(root.Position);
            root.Position = castle.Pos.Value;
            city.StopBuilder();
        }

        // With a landing, the land is cleared when the city reappears after LandingSeconds;
        // otherwise at once.
        if (View.IsLodVisable(castle) && !WorldCamera.IsAutoMoving())
            Land(root, Settle);
        else
            Settle();

        // The local function hides the static method of the same name, hence the class name in the
        // call.
        void Settle() => OtherCities.Settle(castle.objectId, castle.objectPos);
    }

    /// <summary>Call it while the city still stands there.</summary>
    private static void LiftOff(Vector3 place)
    {
        // World positions lie on the ground by X and Z, whereas objectPos uses X and Y.
        if (!View.IsCityInViewPortTactical(place.X, place.Z, "") || WorldCamera.IsAutoMoving() || WorldCamera.IsSlipping())
            return;

        Afterglow.LeaveWorld(WorldCamera.GetCamera());
        CityEffects.LiftOff(place);
    }

    private static void CreateOtherCityBuilding(CityObjData city, BuildingObjData building, SceneObject root, Action ended)
    {
        var asset = building.curmodelId;
        // A lone hall that already has the wanted model is taken over by the town center building
        // instead of being loaded again.
        var standing = building.type == TownCenter && city.modelObjId == asset ? city.townCenter
            : building.modelObjId == asset ? building.sceneObject : null;
        // A load already on its way is not started twice, but it is reported as ended so that the
        // caller's count still reaches zero.
        if (standing.Exists() || building.isSceneObjectLoading)
        {
            if (standing.Exists())
                PutUp(city, building, standing);
            ended();
            return;
        }

        building.isSceneObjectLoading = true;
        CoreUtils.assetService.InstantiateSlowly(asset, model =>
        {
            building.isSceneObjectLoading = false;
            // While the model loaded, the root may have gone, the building been replaced or
            // another model been chosen. The late model is then destroyed, and ended is still
            // called.
            if (root.IsMissing() || city.GetBuldingObjData(building.index) != building || building.curmodelId != asset)
                CoreUtils.assetService.Destroy(model);
            else
                PutUp(city, building, model);
            ended();
        });
    }

    private static void PutUp(CityObjData city, BuildingObjData building, SceneObject model)
    {
        Place(city, model, building.type, building.buildingInfoEntity!.pos);
        // A model that the building already has is just placed anew, for instance after the city's
        // age has changed the layout.
        if (building.sceneObject == model)
            return;

        // The old model stays until this moment so that its place is not empty during the load. It
        // must go before SetSceneObject overwrites the reference.
        CoreUtils.assetService.Destroy(building.sceneObject);
        building.SetSceneObject(model);
        if (building.type == TownCenter)
            TakeHall(city, model, building.curmodelId);
        else if (building.type == CityWall)
            TakeWall(city, model);
        else if (CityRoots.IsDecoration(building.type))
            city.AddHideSprite(model.Find("sprite")?.Get<SpriteRenderer>());
        // Models that take no cells are visible just while the city is near.
        if (!BuildingRules.TakesCells(building.type))
            model.SetActive(IsNearTo(city));
    }

    private static void Place(CityObjData city, SceneObject model, EnumCityBuildingType type, (int x, int y) cell)
    {
        // The parent is set first, because the position and angles below are relative to it.
        model.SetParent(city.go);
        (model.Name, model.LocalAngles) = (NameOf(type, city.rid), Vector3.Zero);
        model.LocalPosition = new CityLayout(City.GetCityAgeSizeByAge(city.AgeType)).ConvertCityObjTileToLocal(type, cell);
        BuildingModels.ShowBoard(model, false);
        CityRoots.AddCollider(city.go!, model, type);
    }

    private static void TakeHall(CityObjData city, SceneObject model, string asset)
    {
        // When the lone hall itself has become the building's model, it must not be destroyed
        // here.
        if (city.townCenter != model)
            CoreUtils.assetService.Destroy(city.townCenter.OrNull());
        // Later calls compare this with the wanted template to decide whether the hall can stay.
        city.modelObjId = asset;
        city.SetTownCenter(model);
    }

    /// <summary>With its wall, and the ground inside, the city no longer needs a picture that stands for it.</summary>
    private static void TakeWall(CityObjData city, SceneObject model)
    {
        CityRoots.TakeWall(city, model);
        city.townCenter.OrNull()?.Get<CityMiniature>()?.IsAwaitingTown = false;
    }

    /// <summary>Stands for the city until its buildings are known.</summary>
    private static void CreateLoneHall(CityObjData city, SceneObject root, string asset) => CityEffects.Load(asset, root, model =>
    {
        if (city.GetMaxBuildingObjDataByType(TownCenter) is { sceneObject: not null })
        {
            CoreUtils.assetService.Destroy(model);
            return;
        }

        // Half the row, negated, centres the hall on the city's origin: a row of 6 cells starts at
        // -3.
        var corner = -CityLayout.GetBuildCellRow(TownCenter) / 2;
        Place(city, model, TownCenter, (corner, corner));
        TakeHall(city, model, asset);
        // Stays set on this hall until TakeWall clears it.
        model.Get<CityMiniature>()?.IsAwaitingTown = true;
    });

    private void CreateCityBuildingContainer(CityObjData city)
    {
        var castle = city.castleLandObjData!;
        // A city that has its root is moved and refreshed in place, without a new load or a
        // CreateCityDone notice.
        if (city.go is { } standing)
        {
            standing.LocalPosition = castle.Pos.Value;
            CreateCityBuildingContainerEnd(city, standing);
            return;
        }

        // Set before the load starts, since Show and Update would otherwise ask for a second root.
        castle.LoadStatus = LandObjLoadStatus.Loading;
        CoreUtils.assetService.Instantiate(CityRoots.Template, root =>
        {
            // The castle may have been removed, the city's record replaced, or a root set by the
            // time this one arrives. It is then surplus, and no CreateCityDone is sent.
            if (castle.LoadStatus == LandObjLoadStatus.Removed || FindProxy<CityBuildingProxy>()?.GetCityObjData(city.rid) != city
                || city.go != null)
            {
                CoreUtils.assetService.Destroy(root);
                return;
            }

            CityRoots.SetUp(city, root, $"{CityRoots.Template}_{city.rid}", castle.Pos.Value, city.AgeType);
            CreateCityBuildingContainerEnd(city, root);
            if (m_showDownAnim && !WorldCamera.IsAutoMoving())
                Land(root);
            Notify(CmdConstant.CreateCityDone, city.rid);
        });
    }

    private void CreateCityBuildingContainerEnd(CityObjData city, SceneObject root)
    {
        var castle = city.castleLandObjData!;
        var hall = City.GetModelIdByType(TownCenter, castle.cityCountry, city.AgeType);
        CityRoots.Resize(root, city.AgeType);
        if (city.buildingList.Count > 0)
        {
            // Models are chosen first, because CreateOtherCity loads what each building's
            // curmodelId names.
            KnownCities.ChooseModels(city);
            CreateOtherCity(city);
        }
        else if (hall != city.modelObjId || city.townCenter.IsMissing())
        {
            Log.Info($"CreateCityBuildingContainerEnd {castle.playerName} {castle.objectId}");
            // Reached when the hall is missing or when country and age now ask for another
            // template.
            CreateLoneHall(city, root, hall);
        }

        CityEffects.AddBuffEffect(city);
        CityFires.SetCityFireState(city);
        if (castle.IsBattle)
            EntitySync.ChangeState(castle.objectId, castle.armyStatus);
    }

    /// <summary>It shows what the zoom asks for, and can be heard.</summary>
    private void ShowView(CityObjData city)
    {
        // Runs once a city's models are accounted for, and again when a city with a root comes
        // into close view.
        CityRoots.ForceUpdateScaleS(city.go);
        CityRoots.ShowWalls(city, IsNearTo(city));
        CityFires.SetCityFireState(city);
        CityPeople.Show(city, View.IsInCity());
        sounds.CheckShowCountryBgm(city.rid);
    }
}
