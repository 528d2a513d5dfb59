using Status = Client.CityNpc.ENUM_CITY_NPC_STATUS;

namespace Client;

/// <summary>
/// The mind of a soldier at its post by a barracks: it drills while troops are trained, and follows when the barracks moves.
/// </summary>
public sealed class SoldiersFMS : PeopleFMS
{
    public EnumCityBuildingType buildType;

    /// <summary>Its post, in cells from the barracks' cell, and the way from there to what it faces.</summary>
    public Vector2 OffPos, DirPos;

    private const float LeavingGap = 0.2f;

    private Timer? m_leaving;

    public bool isTraining { get; private set; }

    private Vector3 Home => Finder.ConvertGridToLocal(BornPos.X + OffPos.X, BornPos.Y + OffPos.Y);

    public override void AddStates()
    {
        Fsm.AddState<TrainIdleState>();
        Fsm.AddState<TrainFindBuildingState>();
        Fsm.SetInitialState<TrainIdleState>();
    }

    public void WaitFor(Vector2 barracks, Vector2 offset, Vector2 facing)
    {
        (BornPos, OffPos, DirPos) = (barracks, offset, facing);
        Idle();
    }

    public void Train() => SetTraining(true);

    public void TrainStop() => SetTraining(false);

    /// <summary>Those that have walked before leave one after another.</summary>
    public void FindNewHomePos(Vector2 barracks)
    {
        var delay = pathIndex == 0 ? 0 : index * LeavingGap;
        (BornPos, endPos) = (barracks, barracks + OffPos);
        Plan(PeopleState.FindHome, Status.MOVE);

        // A post may lie between two cells.
        FindPaths[^1] = Finder.GetWorldPosFrolLocal(Home.X, Home.Z);
        m_leaving?.Cancel();
        m_leaving = Timer.Start(delay, () =>
        {
            if (CrrWorkState == PeopleState.FindHome)
                ChangeState<TrainFindBuildingState>();
        }, owner: this);
    }

    /// <summary>Stands at its post.</summary>
    public override void Idle()
    {
        (CrrWorkState, CurWalkState, Object.LocalPosition) = (PeopleState.IDLE, isTraining ? Status.FIGHT : Status.IDLE, Home);
        CityNpc.SetNpcStatus(Owner, CurWalkState, Owner.GroundPoint, Owner.GroundPoint + DirPos);
    }

    /// <summary>One that is on its way takes it up when it arrives.</summary>
    private void SetTraining(bool isOn)
    {
        isTraining = isOn;
        if (CrrWorkState != PeopleState.FindHome)
            Idle();
    }
}

/// <summary>A soldier stands at its post.</summary>
public sealed class TrainIdleState : BState
{
    public override void Enter() => GetSuperMachine<SoldiersFMS>().Idle();
}

/// <summary>It runs to its new post.</summary>
public sealed class TrainFindBuildingState : BState
{
    public override void Enter() => GetSuperMachine<SoldiersFMS>().MoveNextPos();

    public override void Execute()
    {
        if (GetSuperMachine<SoldiersFMS>().FollowPath())
            SuperMachine!.Fsm.ChangeState<TrainIdleState>();
    }
}
