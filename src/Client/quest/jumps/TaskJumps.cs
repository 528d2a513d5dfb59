/*
 * Turns a task and its three parameters into one jump. Go picks the case, and a helper then shows
 * a window straight away, or first brings the camera to the city or a building and acts in the
 * flight's callback, so the helper can return before anything appears. Buildings are looked up in
 * CityBuildingProxy, and a helper that misses the one it needs can lead to the build menu instead.
 * What to show travels in a GOScrptGuide, a BagParam or a page, and PointAt adds the finger where
 * this class draws it itself.
 */
using static Tables.EnumCityBuildingType;
using static Client.EnumTaskType;
using static Client.FunctionJumpManager;

namespace Client;

/// <summary>Leads the player to where a task can be done: a window, a building's menu, the build menu, or out onto the map.</summary>
public static class TaskJumps
{
    private const int FlightMilliseconds = 500;
    /// <summary>
    /// UseItem with exactly this type and subtype leads to the captain window instead of the bag.
    /// </summary>
    private const int ExperienceItems = 5, ExperienceSubType = 11;
    private const int ForgePage = 1, DecomposePage = 2;
    private const int AcademyBusyText = 180515, AllKnownText = 181164;

    /// <summary>
    /// Indexed by the arm less 1: arm 1 is Barracks, arm 4 is SiegeWorkshop. The order must match
    /// the numbers in the task rows.
    /// </summary>
    private static readonly EnumCityBuildingType[] s_barracks = [Barracks, Stable, ArcheryRange, SiegeWorkshop];

    /// <summary>What each producer's menu calls its harvest, in the order in which a tie is decided.</summary>
    private static readonly (EnumCityBuildingType Type, string Harvest)[] s_producers =
        [(Farm, "harvestFood"), (Sawmill, "harvestWood"), (Quarry, "harvestStone"), (SilverMine, "harvestGold")];

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    /// <param name="task">What the task asks for.</param>
    /// <param name="param1">The parameters of its row.</param>
    /// <param name="param2">The second one.</param>
    /// <param name="param3">The third one.</param>
    public static void Go(EnumTaskType task, int param1, int param2, int param3)
    {
        // The parameters change their meaning from case to case: param1 can be a level, an arm, a
        // building type, a technology or an item. A case with a condition handles its exception
        // before the plain case of the same task.
        switch (task)
        {
            case RebelsNemesis or RebelsNemesisDuringActivity:
                Search(SearchType.Barbarian, param1);
                break;
            case SendRroops:
                Search(SearchType.Barbarian, 0);
                break;
            case MapGather or MapGatherDuringActivity:
                // Translates the row's number into a SearchType: 0, 1 and 3 all give farmland, 4
                // gives the mill, and a number outside 0 to 5 is cast as it is. The level passed
                // is 0.
                Search(param1 switch { 0 or 1 or 3 => SearchType.Farmland, 2 => SearchType.Gold, 4 => SearchType.Mill, 5 => SearchType.Stone, _ => (SearchType)param1 }, 0);
                break;
            case SwornAllies or AbandonedFortMaster or Stranglehold:
                ToAlliance(UI.s_AllianceMain);
                break;
            case EnumTaskType.AllianceHelp or AllianceHelp2:
                ToAlliance(UI.s_AllianceHelp);
                break;
            case InMyName:
                ToProfile(view => view.m_card.m_btn_name_GameButton.Object);
                break;
            case OneinaMillion:
                ToProfile(view => view.m_UI_Model_StandardButton_MiniBlue.gameObject);
                break;
            case TechnologyResearch:
                ToResearch(param1, param2);
                break;
            case RisingStar when param1 == 0:
                ToMenu(Barracks, "drill", param2, isLowest: true);
                break;
            case RisingStar or Recruit or Recruit2 or Train:
                ToBarracks(param1, param2);
                break;
            case UpgradeBuilding or UpgradeBuildingDuringActivity:
                ToUpgrade((EnumCityBuildingType)param1, param2);
                break;
            case PowerReached:
                ToUpgrade(0, param2);
                break;
            case CityCollect or CityCollectDuringActivity:
                // 1 to 4 become the indexes 0 to 3, so 3 gives the Quarry and "harvestStone"; any
                // other number falls back to the Farm.
                var (producer, harvest) = s_producers[param1 is >= 1 and <= 4 ? param1 - 1 : 0];
                ToMenu(producer, harvest, param2);
                break;
            case Production:
                ToProduction(param2);
                break;
            case BuildSomething when !GuideManager.Instance.IsGuideBuildScoutCamp:
                ToBuilding((EnumCityBuildingType)param1, param2);
                break;
            case ExploreFog:
                ToFog();
                break;
            case StrangeEncounter or StrangeEncounterDuringActivity:
                ToMenu(Tavern, "tavernCall", param2);
                break;
            case ImposingAura or MasterTactician or ALegendaryPerson or TheTalentedOne:
                UI.s_captain.Show(new GOScrptGuide(task, param1));
                break;
            case UpgradeHeroSkillDuringActivity:
                UI.s_captain.Show(new GOScrptGuide(MasterTactician));
                break;
            case DestroytheStronghold or AFriend or CaveInvestigation:
                Notify(CmdConstant.CancelCameraFollow);
                // The case admits just three tasks, so the last arm can only mean
                // CaveInvestigation.
                Proxy<RssProxy>().SeekNearest(task switch
                {
                    DestroytheStronghold => RssType.BarbarianCitadel,
                    AFriend => RssType.Village,
                    _ => RssType.Cave,
                });
                break;
            case AgainstAllOdds or TheToweringCity:
                Notify(CmdConstant.CancelCameraFollow);
                var camera = WorldMainCamera.Instance!;
                camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), FlightMilliseconds);
                break;
            case ScoutingMission:
                ToMenu(ScoutCamp, "openUI", param2);
                break;
            case Healandcollect or HealandcollectDuringActivity:
                ToMenu(Hospital, "cure", param2);
                break;
            case UseItem when (param1, param2) == (ExperienceItems, ExperienceSubType):
                UI.s_captain.Show(new GOScrptGuide(UseItem));
                break;
            case UseItem:
                // The page is the row's third parameter, while type and subtype are the first two.
                ToBag(param3, param1, param2);
                break;
            case UseItemDuringActivity:
                // Here param1 is the ID of an item, whose own row supplies page, type and subtype.
                // An unknown ID opens nothing.
                if (Data.Find<ItemDefine>(param1) is { } item)
                    ToBag(item.tab, item.type, item.subType);
                break;
            case UseDesignatedItem:
                UI.s_bagInfo.Show(new BagParam { PageType = param3 });
                break;
            case EnumTaskType.Research or ResearchComplete:
                ToMenu(Academy, "study", param2);
                break;
            case shangdiangoumai:
                ToMenu(Market, "ordinaryShop", param2);
                break;
            case KingdomTrade:
                ToMenu(CourierStation, "openMysteryStore", param2);
                break;
            case LongJourney:
                UI.s_expeditionFight.Show(new GOScrptGuide(LongJourney));
                break;
            case ForgeEquipment:
                ToSmithy(UI.s_Equip, ForgePage);
                break;
            case DismantleEquipment:
                ToSmithy(UI.s_Equip, DecomposePage);
                break;
            case FuseEquipmentBlueprint or FuseEquipmentMaterial:
                ToSmithy(UI.s_Material, MaterialPageType.Mix);
                break;
            case ProduceEquipmentMaterials:
                ToSmithy(UI.s_Material, MaterialPageType.Production);
                break;
            case DismantleEquipmentMaterial:
                ToSmithy(UI.s_Material, MaterialPageType.Resolve);
                break;
            // Reached while IsGuideBuildScoutCamp is true: the jump is dropped quietly, where the
            // default would log an error.
            case BuildSomething:
                break;
            default:
                Log.Error("not find type ");
                break;
        }
    }

    private static void Search(SearchType type, int level)
    {
        Notify(CmdConstant.ClickExitCity);
        UI.s_iF_SearchRes.Show(new GOScrptGuide(None, (int)type, level));
    }

    private static void ToAlliance(UIInfo window) => (Proxy<AllianceProxy>().HasJoinGuild() ? window : UI.s_AllianceWelcome).Show();

    private static void ToProfile(Func<PlayerDataView, SceneObject> target) =>
        UI.s_PlayerInfo.Show(callback: () => PointAt<PlayerDataView>(UI.s_PlayerInfo, target));

    private static void ToBag(int page, int type, int subType) =>
        UI.s_bagInfo.Show(new BagParam { PageType = page, Type = type, SubType = subType, IsFindItem = true });

    private static void ToBarracks(int arm, int param2)
    {
        // The array's length is the upper limit, so an arm of 0 or 5 is only logged.
        if (arm >= 1 && arm <= s_barracks.Length)
            ToMenu(s_barracks[arm - 1], "drill", param2, isLowest: true);
        else
            Log.Info("not find type");
    }

    /// <summary>Opens the menu of a building with a finger on one item, or the build menu for a building that the city lacks.</summary>
    private static void ToMenu(EnumCityBuildingType type, string item, int param2, bool isLowest = false)
    {
        if (City.GetBuildingInfoByType(type) is not { } building)
        {
            ToBuildMenu(type, param2);
            return;
        }

        MoveAndEnterCityToBuildToFinger(building, () =>
        {
            // Looked up afresh on arrival, because the city can change during the flight; if the
            // type is gone by then, no menu opens.
            if ((isLowest ? City.GetMinBuildingInfoByType(type) : City.GetBuildingInfoByType(type)) is { } shown)
                ShowMenu(shown, param2, item);
        });
    }

    /// <summary>To the building that lacks the fewest levels, or to the build menu for a further one.</summary>
    private static void ToBuilding(EnumCityBuildingType type, int level)
    {
        // With levels 3, 7 and 10 and 8 wanted, 7 is chosen: 10 already has enough, and a building
        // at level 0 is passed over too. If none is left, MaxBy gives null and the build menu
        // opens.
        if (City.GetAllBuildingInfoByType(type).Where(each => each.level > 0 && each.level < level).MaxBy(each => each.level) is { } building)
            MoveAndEnterCityToBuildToFinger(building, () => ShowMenu(building, level, "openBuildingUpdata"));
        else
            ToBuildMenu(type);
    }

    /// <summary>
    /// Opens nothing while there is no world camera, because MoveAndEnterCityToBuild then returns
    /// without running its callback.
    /// </summary>
    private static void ToBuildMenu(EnumCityBuildingType type, int param2 = 0) =>
        MoveAndEnterCityToBuild(() => UI.s_buildCity.Show(new GOScrptGuide(None, (int)type, param2)));

    private static void ShowMenu(CityBuildingInfo building, int param2, string item) =>
        Notify(CmdConstant.ShowBuildingMenuAndFinger, new GOScrptGuide(None, (int)building.buildingIndex, param2, item));

    /// <param name="type">0 for the lowest building that can be upgraded.</param>
    /// <param name="param2">For the menu.</param>
    private static void ToUpgrade(EnumCityBuildingType type, int param2)
    {
        if (GuideProxy.IsGuideing)
            Log.Info($"Guide Open Building type, p1: {(int)type}, p2: {param2}");
        if (type != 0)
        {
            ToMenu(type, "openBuildingUpdata", param2);
            return;
        }

        var lowest = City.GetBuildingInfominlevel();
        MoveAndEnterCityToBuildToFinger(lowest, () => ShowMenu(lowest, param2, "openBuildingUpdata"));
    }

    /// <summary>Of the lowest producer of each kind, to the highest one.</summary>
    private static void ToProduction(int param2)
    {
        foreach (var (type, _) in s_producers)
        {
            // The first kind that is missing decides, in the order farm, sawmill, quarry, silver
            // mine.
            if (City.GetMinBuildingInfoByType(type) != null)
                continue;

            ToBuildMenu(type, param2);
            return;
        }

        // The loop has found a building of each kind, so the lookups here count on a result. With
        // lowest levels of 4, 6, 6 and 2 the Sawmill wins, as MaxBy keeps the first of equals.
        var (building, harvest) = s_producers.Select(producer => (Building: City.GetMinBuildingInfoByType(producer.Type)!, producer.Harvest))
            .MaxBy(producer => producer.Building.level);
        MoveAndEnterCityToBuildToFinger(building, () => ShowMenu(building, param2, harvest));
    }

    private static void ToResearch(int technology, int level)
    {
        if (City.GetBuildingInfoByType(Academy) is not { } academy)
        {
            ToBuildMenu(Academy);
            return;
        }

        if (City.IsUpgrading(academy.buildingIndex))
        {
            // The tip names the level under construction, so an Academy at 4 gives 5. The menu
            // opens all the same.
            Tip.CreateTip(AcademyBusyText, academy.level + 1, Text(Data.Get<CityBuildingDefine>((int)Academy).l_nameId)).Show();
            ToMenu(Academy, "study", level);
            return;
        }

        var research = Proxy<ResearchProxy>();
        // Worked out before the collection below, so the comparison uses the state from before the
        // finished research is collected.
        var next = research.FirstOnTheWayTo(technology);
        // A technology with an EndTime of 0 or less counts as finished but uncollected, and the
        // notification asks for its collection. If it is the very one the task needs next, that is
        // enough and no window opens; otherwise the window follows.
        if (research.GetCrrTechnologying() is { technologyType: >= 1, EndTime: <= 0 } done)
        {
            Notify(CmdConstant.GetBuildResources, done.technologyType);
            if (done.technologyType == next)
                return;
        }

        UI.s_ResearchMain.Show(new GOScrptGuide(None, next, level));
    }

    private static void ToSmithy(UIInfo window, object page)
    {
        // The page is an int for the equipment window and a MaterialPageType for the material
        // window, and is passed on unchanged.
        if (City.GetBuildingInfoByType(Smithy) != null)
            window.Show(page);
        else
            ToBuildMenu(Smithy);
    }

    private static void ToFog()
    {
        Log.Info("选中最近迷雾，并打开探索窗口");
        if (City.GetBuildingInfoByType(ScoutCamp) == null)
        {
            MoveAndEnterCityToBuild(() =>
            {
                // Checked on arrival, not at the start: during the guide the camera moves but no
                // window opens. The request names no building, so its param1 stays 0.
                if (!GuideProxy.IsGuideing)
                    UI.s_buildCity.Show(new GOScrptGuide(None));
            });
            return;
        }

        var (camera, fog) = (WorldMainCamera.Instance!, Global<FogSystemMediator>());
        // A jump asked for during a flight is ignored, so that two flights do not compete.
        if (camera.IsAutoMoving())
            return;

        if (FogOfWar.IsAllFogOpen())
        {
            Tip.CreateTip(AllKnownText).Show();
            return;
        }

        var place = fog.FindClosestAtWorldPos(City.RolePos.X, City.RolePos.Y);
        // The earlier selection goes first, so that it does not stay marked beside the new one.
        FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
        FogOfWar.CreateFadeGroup(fog.GetFadeGroupId(place.X, place.Y, FogOfWar.GROUP_SIZE), FogOfWar.FADE_TYPE_CLICK, FogOfWar.GROUP_SIZE);
        UI.s_scoutWin.Close();
        Notify(CmdConstant.CancelCameraFollow);
        var zoom = camera.getCameraDxf("FTE_Scout");
        // The zoom value is only ever raised: if the current one is at least as great, the move
        // starts at once. Otherwise Fly is the zoom's callback, so that the move follows it.
        if (zoom > camera.getCurrentCameraDxf())
            camera.SetCameraDxf(zoom, FlightMilliseconds, Fly);
        else
            Fly();

        // The window gets the place only on arrival, and the finger comes only once the window is
        // there.
        void Fly() => camera.ViewTerrainPos(place.X, place.Y, FlightMilliseconds, () => UI.s_scoutSearchMenuu.Show(
            place, () => PointAt<UI_Pop_ExploreMistView>(UI.s_scoutSearchMenuu, view => view.m_UI_Model_StandardButton_Yellow.gameObject)));
    }

    private static void PointAt<TView>(UIInfo window, Func<TView, SceneObject> target) where TView : GameView
    {
        // By the time of the callback the window may be gone or hold another view; then no finger
        // is shown.
        if (window.uiObj.Exists() && window.View is TView view)
            UIHelper.ShowFinger(new FingerTargetParam { AreaTarget = target(view), ArrowDirection = FingerTargetParam.AtCorner });
    }
}
