using Carried = Client.CityNpc.ENMU_CARRY_RESOURCE_TYPE;
using Status = Client.CityNpc.ENUM_CITY_NPC_STATUS;

namespace Client;

// Building, carrying and fighting fires. Outlines are rings of cells.
public partial class PeopleFMS
{
    /// <summary>The cells that workers are going to, in all cities.</summary>
    private static readonly List<(CityGridPathFinder City, Vector2 Cell)> s_allEndPoses = [];

    private BuildingOutline m_site = null!, m_source = null!;
    private IReadOnlyList<Carried> m_resList = [];
    private int m_resTypeIndex;

    /// <summary>Where on the site's outline it works.</summary>
    private int m_buildIndexEnd;
    private bool m_hasReserved;
    private Action<long, int>? m_fireCountCallBack;

    /// <summary>It has been cleared once, and so takes up a bucket at once.</summary>
    public bool wait { get; private set; }

    public void GoOnAroundBuild(List<Vector2> outline, long building)
    {
        DropWork();
        (buildIndex, m_site) = (building, new BuildingOutline(outline, Finder));
        m_buildIndexEnd = HeadFor(m_site, m_site.NearestTo(Owner.GroundPoint), PeopleState.WorkBuilding, Status.MOVE);
        ChangeState<NpcPatrolState>();
    }

    /// <summary>What is null stays as it was. A load that is on its way is delivered first.</summary>
    public void GoGetResToBuild(
        List<Vector2>? source, List<Vector2>? site, long building, long sourceIndex, IReadOnlyList<Carried>? loads) =>
        Fetch(source, site, building, sourceIndex, loads, atOnce: CrrWorkState != PeopleState.BackCarry);

    /// <summary>One trip, after which it reports the building and its own number.</summary>
    public void GoGetWaterToFireBuild(
        List<Vector2>? source, List<Vector2>? site, long building, long sourceIndex, IReadOnlyList<Carried>? loads, Action<long, int> done)
    {
        m_fireCountCallBack = null;
        Fetch(source, site, building, sourceIndex, loads, atOnce: CrrWorkState != PeopleState.BackCarry || wait);
        m_fireCountCallBack = done;
    }

    public bool CheckPosAvailable(Vector2 cell) => !s_allEndPoses.Contains((Finder, cell));

    /// <summary>At the end of a path.</summary>
    internal void Arrive()
    {
        switch (CrrWorkState)
        {
            case PeopleState.WalkAround:
                Idle();
                break;
            case PeopleState.WorkBuilding or PeopleState.BackCarry when IsWorking():
                StandAndWork(m_curResType == Carried.BUCKET ? Status.FIREFIGHTING : Status.BUILD, m_site);
                break;
            case PeopleState.GotoCarry:
                StandAndWork(Status.IDLE, m_source);
                break;
            case PeopleState.RunAway:
                HideBuilder();
                break;
        }
    }

    /// <summary>After a spell of work, plans the next leg.</summary>
    internal void GoOn()
    {
        if (CrrWorkState == PeopleState.WorkBuilding)
            AroundBuild();
        else if (CrrWorkState == PeopleState.GotoCarry)
            GetResBackToBuild();
        else if (CrrWorkState == PeopleState.BackCarry)
            GoOnTakeRes();
    }

    protected override void OnDestroy() => RemoveEndPos();

    private void Fetch(
        List<Vector2>? source, List<Vector2>? site, long building, long sourceIndex, IReadOnlyList<Carried>? loads, bool atOnce)
    {
        if (building > 0)
            (buildIndex, ResBuildIndex) = (building, sourceIndex);
        m_source = source == null ? m_source : new BuildingOutline(source, Finder);
        m_site = site == null ? m_site : new BuildingOutline(site, Finder);
        if (loads != null)
            (m_resList, m_resTypeIndex) = (loads, Dice.Range(0, loads.Count));
        if (debug)
            Log.Info($"{buildIndex} 建筑GoGetResToBuild{m_buildIndexEnd}  work:{index}");
        if (!atOnce)
            return;

        GoOnTakeRes();
        ChangeState<NpcPatrolState>();
    }

    private void StandAndWork(Status work, BuildingOutline building)
    {
        (CurWalkState, m_curResType) = (work, Carried.NONE);
        ChangeState<NpcBuildingState>();
        CityNpc.SetNpcStatus(Owner, work, Owner.GroundPoint, building.Middle, CrrMoveSpeed);
    }

    /// <summary>Along the outline: back from its second half, onwards from its first.</summary>
    private void AroundBuild()
    {
        var (start, count) = (m_buildIndexEnd, m_site.Count);
        m_buildIndexEnd = Math.Min(start > count / 2 ? Dice.Range(1, start) : Dice.Range(start + 1, count), count - 1);
        FindPaths.Clear();
        for (var place = start; place != m_buildIndexEnd; place += Math.Sign(m_buildIndexEnd - start))
            FindPaths.Add(m_site.Points[place]);
        FindPaths.Add(m_site.Points[m_buildIndexEnd]);
        (CurWalkState, pathIndex) = (Status.MOVE, 0);
        if (debug)
            Log.Info($"{start}=>{m_buildIndexEnd} 建筑走圈  {FindPaths.Count}WorkIndex:{index}");
    }

    private void GoOnTakeRes()
    {
        m_curResType = Carried.NONE;
        if (m_fireCountCallBack != null && m_resList.Count == 1)
            m_fireCountCallBack(buildIndex, index);
        else
            HeadFor(m_source, Dice.Range(0, m_source.Count), PeopleState.GotoCarry, Status.MOVE);
    }

    /// <summary>Carries the next load to the building site.</summary>
    private void GetResBackToBuild()
    {
        HeadFor(m_site, Dice.Range(0, m_site.Count), PeopleState.BackCarry, Status.CARRY);
        m_curResType = m_resList.Count == 0 ? Carried.NONE : m_resList[m_resTypeIndex = (m_resTypeIndex + 1) % m_resList.Count];
    }

    /// <summary>Reserves the free cell of an outline that is nearest to a wanted one, plans the way there, and tells which it is.</summary>
    private int HeadFor(BuildingOutline outline, int wanted, PeopleState activity, Status gait)
    {
        RemoveEndPos();
        var place = wanted;
        for (var tried = 1; tried < outline.Count && !CheckPosAvailable(outline.Cells[place]); tried++)
            place = (wanted + outline.Count + (tried % 2 == 1 ? -(tried + 1) / 2 : tried / 2)) % outline.Count;
        (endPos, m_hasReserved) = (outline.Cells[place], true);
        s_allEndPoses.Add((Finder, endPos));
        Plan(activity, gait);
        return place;
    }

    private void RemoveEndPos()
    {
        if (m_hasReserved)
            s_allEndPoses.Remove((Finder, endPos));
        m_hasReserved = false;
    }
}
