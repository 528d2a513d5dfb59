using Carried = Client.CityNpc.ENMU_CARRY_RESOURCE_TYPE;
using Status = Client.CityNpc.ENUM_CITY_NPC_STATUS;

namespace Client;

/// <summary>The mind of a worker: it turns each order into a path, walks it step by step, works or rests a little, and goes on.</summary>
public partial class PeopleFMS : MonoFSM
{
    /// <summary>In units a second.</summary>
    public const float WalkSpeed = 0.15f, WorkSpeed = 0.25f, RunSpeed = 0.4f;

    /// <summary>The points of the world that it is walking through.</summary>
    public readonly List<Vector2> FindPaths = [];

    /// <summary>The cell on which it was put.</summary>
    public Vector2 BornPos = new(float.NegativeInfinity);

    public CityGridPathFinder Finder = null!;

    /// <summary>The building that it works for, and the one that it fetches from; 0 for none.</summary>
    public long buildIndex, ResBuildIndex;

    /// <summary>Its number in its city.</summary>
    public int index;

    /// <summary>Where in the path its step began.</summary>
    public int pathIndex;

    /// <summary>The cell that it is going to.</summary>
    public Vector2 endPos;

    public bool debug;

    private Carried m_curResType = Carried.NONE;

    public CityNpc Owner => field ??= Get<CityNpc>()!;

    public PeopleState CrrWorkState { get; set; } = PeopleState.WalkAround;

    public Status CurWalkState { get; set; }

    public float CrrMoveSpeed => CrrWorkState switch
    {
        PeopleState.WalkAround => WalkSpeed,
        PeopleState.WorkBuilding or PeopleState.GotoCarry or PeopleState.BackCarry => WorkSpeed,
        PeopleState.FindHome or PeopleState.RunAway => RunSpeed,
        _ => 0,
    };

    protected Vector2 Cell => Finder.ConverLocalToGrid(Object.LocalPosition);

    private Vector2 StepEnd => pathIndex + 1 < FindPaths.Count ? FindPaths[pathIndex + 1] : Owner.GroundPoint;

    public override void AddStates()
    {
        Fsm.AddState<NpcIdleState>();
        Fsm.AddState<NpcPatrolState>();
        Fsm.AddState<NpcBuildingState>();
        Fsm.SetInitialState<NpcPatrolState>();
    }

    public void SetBorn(Vector2 cell) => (BornPos, Object.LocalPosition) = (cell, Finder.ConvertGridToLocal(cell.X, cell.Y));

    public void HideBuilder() => Object.SetActive(false);

    public void ShowBuilder() => Object.SetActive(true);

    public bool IsWorkForBuild(long building) => building == buildIndex;

    public bool IsWorking() => buildIndex > 0;

    /// <summary>It carries from the storehouse, and that or its site is the one that was moved.</summary>
    public bool IsWorkResBuildMove(long storage, long moved) => storage == ResBuildIndex && (moved == storage || moved == buildIndex);

    public bool IsWorkFireBuildMove(long source, long moved) => source == ResBuildIndex && moved == buildIndex;

    public bool IsEndStep() => pathIndex >= FindPaths.Count - 2;

    /// <summary>Chooses a stroll, without setting out.</summary>
    public void WalkAround()
    {
        DropWork();
        endPos = Finder.GetRandPos();
        Plan(PeopleState.WalkAround, Status.MOVE);
    }

    public void GoOnWalkAround()
    {
        WalkAround();
        ChangeState<NpcPatrolState>();
    }

    /// <summary>A stroll whose end has been built over is given up.</summary>
    public void CheckWalkAroundEndPoint()
    {
        if (CrrWorkState == PeopleState.WalkAround && !Finder.CheckCanWalk(endPos))
            Idle();
    }

    /// <summary>Runs to a cell, and from there indoors.</summary>
    public void RunToCitizen(Vector2 cell)
    {
        DropWork();
        if (CrrWorkState == PeopleState.RunAway)
            return;

        endPos = cell;
        Plan(PeopleState.RunAway, Status.RUN);
        FindPaths.Add(FindPaths[^1] - new Vector2(CityObjData.CITY_GRID_SIZE, 0));
        ChangeState<NpcPatrolState>();
    }

    /// <summary>Drops all work, and stands until its next order.</summary>
    public void Clear()
    {
        DropWork();
        FindPaths.Clear();
        (wait, pathIndex, CrrWorkState, CurWalkState) = (true, 0, PeopleState.IDLE, Status.NUMBER);
    }

    public virtual void Idle()
    {
        (CrrWorkState, CurWalkState) = (PeopleState.IDLE, Status.IDLE);
        ChangeState<NpcIdleState>();
        CityNpc.SetNpcStatus(Owner, Status.IDLE, Owner.GroundPoint, Owner.GroundPoint);
    }

    /// <summary>Sets the figure off on the present step.</summary>
    public void MoveNextPos()
    {
        // A path begins on the nearest cell, to which a worker that was called away in mid-step must not jump.
        var from = Owner.GroundPoint;
        if (debug)
            Log.Info($"{CrrWorkState}  {from} => {StepEnd}  pathIndex:{pathIndex}/{FindPaths.Count} WorkIndex:{index}");
        CityNpc.SetNpcStatus(Owner, CurWalkState, from, StepEnd, CrrMoveSpeed, m_curResType);
    }

    /// <summary>False at the end of the path.</summary>
    public bool NextStep()
    {
        if (debug)
            Log.Info($"{pathIndex} 建筑行走 {FindPaths.Count} WorkIndex:{index}");
        if (IsEndStep())
            return false;

        pathIndex++;
        return true;
    }

    /// <summary>Takes the next step when the last is done. True once the whole path is.</summary>
    internal bool FollowPath()
    {
        if (!Owner.IsStop())
            return false;
        if (!NextStep())
            return true;

        MoveNextPos();
        return false;
    }

    /// <summary>Finds the path to <see cref="endPos"/>.</summary>
    protected void Plan(PeopleState activity, Status gait)
    {
        Finder.GetWorldPaths(Cell, endPos, FindPaths);
        (CrrWorkState, CurWalkState, pathIndex) = (activity, gait, 0);
    }

    private void DropWork()
    {
        RemoveEndPos();
        (buildIndex, ResBuildIndex, m_curResType, m_fireCountCallBack) = (0, 0, Carried.NONE, null);
    }
}
