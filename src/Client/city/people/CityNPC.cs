/*
 * Owns the three groups of figures in a city and decides when they exist and when they are seen.
 * StartNPC leads to ShowNPC, which discards figures bound to an old place or wall, switches
 * visibility, then asks for whatever has not been created. Figures load over several frames, so
 * their setup sits in callbacks that end in Admit, which applies the visibility of that later
 * moment. Fires are delegated to FireBrigade and building sites to BuilderCrews; both work on the
 * same workers and call back through this class.
 */
namespace Client;

/// <summary>Brings one city to life: makes its workers, its patrols and its drilling soldiers, and shows and hides them with it.</summary>
public sealed class CityNPC(CityObjData city)
{
    /// <summary>
    /// Troop ids lie 100 apart by building type: Barracks gives 10101, and a type two values
    /// further on gives 10301.
    /// </summary>
    private const int FirstTroop = 10101, TroopsApart = 100;
    private const float FirstWorkDelay = 0.1f;

    private readonly CityNpcGroup<PeopleFMS> m_workers = new(city);
    private readonly CityNpcGroup<CityNpcFSM> m_patrols = new(city);
    private readonly CityNpcGroup<SoldiersFMS> m_trains = new(city);

    /// <summary>Roads and trees, which are seen when the people are.</summary>
    private readonly HashSet<SpriteRenderer> m_hideSprites = [];

    /// <summary>Figures walk through points of the world and along one wall, so they hold only for this place and this wall.</summary>
    private (Vector3? Place, CityWallPatrolSoldier? Wall) m_home;
    /// <summary>
    /// Loading callbacks read this when a figure arrives, so it must be current before any figure
    /// is requested.
    /// </summary>
    private bool m_isShow;

    /// <summary>Nobody comes out while the city changes its age.</summary>
    public bool AreHidden { get; set; }

    public IReadOnlyList<PeopleFMS> Workers => m_workers.Members;

    public IReadOnlyList<SoldiersFMS> Soldiers => m_trains.Members;

    /// <summary>
    /// Made on first use, because a field initializer cannot pass this instance on.
    /// </summary>
    private FireBrigade Fire => field ??= new FireBrigade(this, city, m_workers);

    private BuilderCrews Crews => field ??= new BuilderCrews(this, city);

    private static CityBuildingProxy Buildings => Proxy<CityBuildingProxy>();

    private bool IsPlayer => city.rid == Proxy<PlayerProxy>().Rid;

    /// <summary>
    /// Road itself is excluded and 300 is included.
    /// </summary>
    public static bool IsDecorativeBuilding(EnumCityBuildingType type) => (int)type is > (int)EnumCityBuildingType.Road and <= 300;

    /// <summary>The first rank of what a building trains: another player's research is not known.</summary>
    public static TroopDefine? GetMaxUnlockSoldier(EnumCityBuildingType type) =>
        type is >= EnumCityBuildingType.Barracks and <= EnumCityBuildingType.SiegeWorkshop
            ? Data.Find<TroopDefine>(FirstTroop + ((type - EnumCityBuildingType.Barracks) * TroopsApart))
            : null;

    public static List<CityBuildingInfo> GetTrainBuilds(IEnumerable<BuildingObjData> buildings) =>
        [.. buildings.Where(building => CityBuildingProxy.IsTranBuild(building.type)).Select(building => building.buildingInfoEntity)];

    public int GetWorkerNum() => m_workers.Members.Count;

    public int GetPatrolsNum() => m_patrols.Members.Count;

    public bool IsShowNPC() => m_isShow;

    /// <summary>A city without a wall has no people.</summary>
    public void StartNPC()
    {
        // The flag is tested here and not in ShowNPC, so setting it does not hide figures that are
        // already out.
        if (AreHidden)
            return;

        // Without a path finder or a wall no figures are requested, but roads and trees still
        // appear.
        if (city.cityMapFinder.IsMissing() || city.cityWallPatrolSoldierDummy.IsMissing())
            SetShowNPC(true);
        else
            ShowNPC(true);
    }

    public void HideNPC() => ShowNPC(false);

    /// <summary>Roads and trees only.</summary>
    public void SetShowNPC(bool isShown)
    {
        // The left side is read before the assignment on the right, so this compares the old value
        // with the new one and stores the new one either way.
        if (m_isShow == (m_isShow = isShown))
            return;

        // Destroyed sprites are dropped first so that the loop does not touch them.
        m_hideSprites.RemoveWhere(sprite => sprite.IsMissing());
        foreach (var sprite in m_hideSprites)
            sprite.Enabled = isShown;
    }

    /// <summary>Showing makes those that are missing.</summary>
    public void ShowNPC(bool isShown)
    {
        // Old and new home are compared and the new one stored in one step. Hiding short-circuits
        // this, so a city that moves while hidden is noticed at its next showing, and its figures
        // are made afresh.
        if (isShown && m_home != (m_home = (city.go?.Position, city.cityWallPatrolSoldierDummy)))
            ClearNPC();
        // This must precede SetShowNPC, which overwrites m_isShow and would make the change
        // invisible here.
        if (isShown != m_isShow)
        {
            Log.Info($"{(isShown ? "显示" : "隐藏")}NPC workers:{GetWorkerNum()} solders:{GetPatrolsNum()}");
            m_workers.Show(isShown);
            m_patrols.Show(isShown);
            m_trains.Show(isShown);
        }

        SetShowNPC(isShown);
        if (!isShown)
            return;

        // Reached even if the city was already shown. The first two methods return early when
        // their group is created; CreateTrainSoldiers always rebuilds, so its check stands here.
        CreateCityWorker();
        CreatePatrols();
        if (!m_trains.IsCreated)
            CreateTrainSoldiers();
    }

    /// <summary>
    /// Removing a group also raises its ticket, so figures still loading are destroyed on arrival
    /// instead of joining. Stopping the fire cancels its timers and clears the worker counts on the
    /// buildings, which would otherwise refer to workers now gone.
    /// </summary>
    public void ClearNPC()
    {
        Log.Info("清除NPC clearBuilder");
        RemoveWorkers();
        RemovePatrols();
        RemoveTrains();
        Fire.Stop();
    }

    public void RemoveWorkers() => m_workers.RemoveAll();

    public void RemovePatrols() => m_patrols.RemoveAll();

    public void RemoveTrains() => m_trains.RemoveAll();

    /// <summary>
    /// The group still counts as created, so showing the city again does not bring these soldiers
    /// back; CreateTrainSoldiers does.
    /// </summary>
    public void RemoveTrainSoldier(long building) => m_trains.Remove(soldier => soldier.buildIndex == building);

    public void BeginTraining(long building) => SoldiersOf(building).ForEach(soldier => soldier.Train());

    public void StopTraining(long building) => SoldiersOf(building).ForEach(soldier => soldier.TrainStop());

    public void TrainSoldiersFindHome(long building, int x, int y) =>
        SoldiersOf(building).ForEach(soldier => soldier.FindNewHomePos(new Vector2(x, y)));

    /// <summary>
    /// Reaches figures that have arrived; later ones take the city's colour when they are loaded.
    /// </summary>
    public void RefreshNPCColor(Color color)
    {
        m_workers.Recolor(color);
        m_patrols.Recolor(color);
        m_trains.Recolor(color);
    }

    public void AddHideSprite(SpriteRenderer? sprite)
    {
        if (sprite.IsMissing())
            return;

        // The sprite takes the current state at once, because SetShowNPC touches sprites only when
        // the state changes.
        m_hideSprites.Add(sprite);
        sprite.Enabled = m_isShow;
    }

    public void RemoveHideSprite(SpriteRenderer sprite) => m_hideSprites.Remove(sprite);

    public void CreateCityWorker()
    {
        // IsCreated turns true with the first request, not the first arrival, so a second call
        // during loading does not double the workers.
        if (m_workers.IsCreated || city.go == null || city.cityMapFinder is not { } finder)
            return;

        var age = Buildings.GetCityAgeSizeDefineByAge(city.AgeType);
        var count = age.BuilderMaleNum + age.BuilderFemaleNum;
        // Men take the lower numbers: with 3 men and 2 women, 0 to 2 use the male model and 3 to 4
        // the female one.
        foreach (var number in Enumerable.Range(0, count))
        {
            var model = number < age.BuilderMaleNum ? Data.Config.builderMaleModel : Data.Config.builderFemaleModel;
            m_workers.Load($"builder_{number}", model, (worker, figure) =>
            {
                (worker.Finder, worker.index) = (finder, number);
                // Finder and number are set before the worker starts to walk; the number is also
                // what site shares and bucket callbacks go by, since arrival order may differ.
                worker.SetBorn(finder.GetRandPos());
                worker.WalkAround();
                Admit(figure, hasFootprints: true);
                // The group adds a worker before running this callback, so the count matches on
                // the last arrival. Assigning earlier would compute shares from too few workers.
                if (IsPlayer && GetWorkerNum() == count)
                    Timer.Start(FirstWorkDelay, () => WorkAssign(false), owner: worker);
            });
        }
    }

    public void CreatePatrols()
    {
        // If there is no wall or no soldier model, nothing is requested and the group stays
        // uncreated, so the next showing tries again.
        if (m_patrols.IsCreated || city.cityWallPatrolSoldierDummy.OrNull() is not { } wall
            || Proxy<TrainProxy>().GetMaxSoldier() is not { Length: > 0 } model)
            return;

        // Wall posts are numbered from 1, unlike workers.
        for (var number = 1; number <= CityWallPatrolSoldier.m_posNum; number++)
        {
            var (post, beat) = (wall.GetSoldierPos(number), wall.GetSoldierPath(number)!);
            m_patrols.Load($"patrol_{number}", model, (_, figure) =>
            {
                figure.Object.LocalPosition = post;
                // The first two points of the beat become world positions, and both are read just
                // below, so a beat needs at least two.
                figure.WorldPaths.AddRange(beat.Take(2).Select(point => city.MakeWorldPosFormLocal(point.X, point.Y)));
                CityNpc.SetNpcStatus(figure, CityNpc.ENUM_CITY_NPC_STATUS.IDLE, figure.WorldPaths[0], figure.WorldPaths[1]);
                Admit(figure, hasFootprints: false);
            });
        }
    }

    /// <summary>Anew, for all of its training buildings.</summary>
    public void CreateTrainSoldiers()
    {
        if (city.go == null || city.cityMapFinder is not { } finder)
            return;

        // Removal comes after the check above, so a city that cannot make new soldiers keeps those
        // it has.
        RemoveTrains();
        foreach (var building in GetTrainBuilds(city.buildingList.Values))
        {
            var troop = IsPlayer ? Proxy<TrainProxy>().GetMaxUnlockSoldier(building.buildingIndex) : GetMaxUnlockSoldier(building.type);
            // Posts and directions are paired by position, so there must be at least as many
            // directions as posts; spare directions are ignored.
            var (posts, directions) = city.GetTrainSoldierPosByType(building.type);
            if (posts.Count == 0 || directions.Count < posts.Count)
                Log.Error("兵营NPC位置配置错误！！");
            else if (troop?.armsModel == "")
                Log.Error("兵种模型没有配置 " + troop.armsShow);
            else if (troop != null)
                CreateRank(building, troop.armsModel, finder, posts, directions);
        }
    }

    // A fire: FireBrigade
    public bool IsFightingFire() => Fire.IsBusy;
    public void CreateRunCitizen() => Fire.Assemble();
    public void CreateFireFightingCitizen() => Fire.Fight();
    /// <inheritdoc cref="FireBrigade.OnBucketEmptied"/>
    public void FireCountCallBack(long burning, int worker) => Fire.OnBucketEmptied(burning, worker);

    // Building sites: BuilderCrews
    /// <inheritdoc cref="BuilderCrews.OutlineOf"/>
    public List<Vector2> GetBuildingFinderPosition(long building) => Crews.OutlineOf(building);
    /// <inheritdoc cref="BuilderCrews.Assign"/>
    public void WorkAssign(bool fromFireFighting) => Crews.Assign(fromFireFighting);
    /// <inheritdoc cref="BuilderCrews.SendTo"/>
    public void WorkStartBuilding(long site, int start, int end) => Crews.SendTo(site, start, end);
    public void WorkStopBuilding() => Crews.SendStrolling(working: true);
    public void WorkStopFireFighting() => Crews.SendStrolling(working: false);
    /// <inheritdoc cref="BuilderCrews.Follow"/>
    public void BuildingMoveDown(long moved) => Crews.Follow(moved);
    public void BuildingMoveDownAfter() => m_workers.Members.ForEach(worker => worker.CheckWalkAroundEndPoint());
    public void WorkAssignAfterBuildInfoChange(IEnumerable<CityBuildingInfo> changed)
    {
        // Follow returns true when the fire crew has dealt with the change itself; assigning
        // builders as well would then interfere with the firefighting.
        if (!Fire.Follow(changed))
            WorkAssign(false);
    }

    /// <summary>
    /// Gives 0 when the city has no building of the type, which the fire crew reports as missing
    /// town hall data.
    /// </summary>
    internal long IndexOf(EnumCityBuildingType type) => city.GetMaxBuildingObjDataByType(type)?.index ?? 0;

    private void CreateRank(
        CityBuildingInfo building, string model, CityGridPathFinder finder, List<Vector2> posts, List<Vector2> directions)
    {
        foreach (var (number, post) in posts.Index())
        {
            m_trains.Load($"TrainSoldiers_{(int)building.type}_{number}", model, (soldier, figure) =>
            {
                (soldier.Finder, soldier.index, soldier.buildType, soldier.buildIndex) =
                    (finder, number, building.type, building.buildingIndex);
                soldier.WaitFor(new Vector2(building.pos.x, building.pos.y), post, directions[number]);
                // BeginTraining reaches only soldiers already in the group, so one that arrives
                // during training has to be started here.
                if (IsPlayer && Buildings.GetTrainStatus(building.buildingIndex) == 1)
                    soldier.Train();
                Admit(figure, hasFootprints: false);
            });
        }
    }

    /// <summary>
    /// Loading activates a figure as it joins, so this hides it again if the city was hidden in the
    /// meantime.
    /// </summary>
    private void Admit(CityNpc figure, bool hasFootprints)
    {
        CityNpc.SetCityNpcShowFootprint(figure, hasFootprints);
        figure.Object.SetActive(m_isShow);
    }

    /// <summary>
    /// A building without soldiers gives an empty list, so the training calls then do nothing.
    /// </summary>
    private List<SoldiersFMS> SoldiersOf(long building) => m_trains.Members.FindAll(soldier => soldier.buildIndex == building);
}
