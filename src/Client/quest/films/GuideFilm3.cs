/*
 * Plays two guide fights by feeding notices to the client's own handlers. The caller starts each
 * scene: CreateFirstBarbarian, PlayFirstFight, PlaySecondChase, PlayJoinFinalFight and
 * ReturnToCity, where later scenes start from the places in which earlier ones left the marches.
 * Within a scene the steps follow one another on m_clock, and a fight is a loop of one-second
 * rounds. The second march fights in a loop of its own until ContinueFightTogether raises
 * m_togetherFightBegin and takes over. ClearData ends it all at any point.
 */
using Protomsg;
using static Client.LandObjSimulator;
using static Protomsg.EntityPropertyType;
using static Protomsg.EntityType;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

/// <summary>
/// The player's first two fights. One march beats a band of barbarians; another comes from afar behind a second band, and both beat it
/// together. All of it goes through the ordinary code, as notices that no server has sent.
/// </summary>
public sealed class GuideFilm3
{
    /// <summary>
    /// The ids count down from one below int.MaxValue; IsGuideObject knows the film's entities by
    /// these four alone, and their removal goes by them too.
    /// </summary>
    public const long FirstTroopID = 2147483646;
    public const long SecondTroopID = 2147483645;
    public const long FirstBarbarianID = 2147483644;
    public const long SecondBarbarianID = 2147483643;

    private const int BarbarianRow = 1001, MarchRow = 5;
    private const uint BarbarianHero = 9001, BarbarianTroop = 1, FirstSoldierID = 10101, SecondSoldierID = 10301;
    private const long MoveSpeed = 2400, ChaseSpeed = 2000, ChaserSpeed = 2200, ReturnSpeed = 1600;

    /// <summary>The bands are small: nobody likes to watch for longer than a quarter of a minute.</summary>
    private const uint FirstSoldiers = 500, SecondSoldiers = 400, FirstBand = 150, SecondBand = 360;

    /// <summary>
    /// FirstFightTime is the wait between the first band's end and the callback; the fight itself
    /// lasts as many rounds as the strikes need. ReturnSeconds is a fixed wait too, not derived
    /// from the way home, so check it when ReturnSpeed or the points change.
    /// </summary>
    private const double RoundSeconds = 1, ChaseDelay = 2, FirstFightTime = 1, ReturnSeconds = 7;

    /// <summary>The window that chose the march leaves the camera far out; this waits for it.</summary>
    private const double ApproachDelay = 0.5;

    private const float PanMilliseconds = 1000, RecentreMilliseconds = 50;

    /// <summary>The second march alone leaves so much of the second band for both.</summary>
    private const double ShareForBoth = 0.8;

    private readonly FilmClock m_clock = new();
    /// <summary>
    /// Read once, when the film is made: the points below hang on it and do not follow a castle
    /// that moves later.
    /// </summary>
    private readonly (int x, int y) m_cityPos = Proxy<PlayerProxy>().CastlePos;
    private readonly FilmArmy m_firstTroop, m_secondTroop, m_firstBarbarian, m_secondBarbarian;
    private readonly vector2d m_firstTroopStartPos, m_firstBarbarianPos, m_firstTroopFightPos, m_firstTroopFinalFightPos, m_returnPos,
        m_secondCameraPos, m_secondBarbarianFirstPos, m_secondBarbarianSecondPos, m_secondBarbarianFightPos, m_secondTroopFirstPos,
        m_secondTroopSecondPos, m_secondTroopThirdPos, m_secondTroopFightPos;

    private Action? m_firstFightEndCallback, m_finalFightEndCallback;
    /// <summary>
    /// Set by the first common round and not cleared again, so an instance can play the second
    /// fight once.
    /// </summary>
    private bool m_togetherFightBegin;

    public GuideFilm3()
    {
        var (firstHero, secondHero) = ((uint)(Proxy<PlayerProxy>().GetCountry()?.hero ?? 0), (uint)Data.Config.guideHero);
        m_firstTroop = new FilmArmy(FirstTroopID, KEntityTypeMarch, firstHero, FirstSoldierID, FirstSoldiers);
        m_secondTroop = new FilmArmy(SecondTroopID, KEntityTypeMarch, secondHero, SecondSoldierID, SecondSoldiers);
        m_firstBarbarian = new FilmArmy(FirstBarbarianID, KEntityTypeBarbarians, BarbarianHero, BarbarianTroop, FirstBand);
        m_secondBarbarian = new FilmArmy(SecondBarbarianID, KEntityTypeBarbarians, BarbarianHero, BarbarianTroop, SecondBand);

        // Offsets are in server units. The march halts at (-5900, 5900), on the straight line from
        // its start to the band at (-8000, 8000): 2100 short on each axis, or about 2970 units.
        m_firstTroopStartPos = FromCity(-2000, 2000);
        m_firstBarbarianPos = FromCity(-8000, 8000);
        m_firstTroopFightPos = FromCity(-5900, 5900);
        m_firstTroopFinalFightPos = FromCity(-700, 14000);
        m_returnPos = FromCity(0, 3000);
        m_secondCameraPos = FromCity(1600, 16400);
        // The band's way leads from here to (2480, 16800). The second march starts 3500 further
        // along in x and 4260 in y, so it runs ahead of the band, goes beyond the band's goal, and
        // then turns back towards it.
        m_secondBarbarianFirstPos = FromCity(-7260, 25100);
        m_secondBarbarianSecondPos = FromCity(2480, 16800);
        m_secondBarbarianFightPos = FromCity(2980, 16300);
        m_secondTroopFirstPos = FromCity(-3760, 20840);
        m_secondTroopSecondPos = FromCity(6400, 12400);
        m_secondTroopThirdPos = FromCity(5400, 13400);
        m_secondTroopFightPos = FromCity(4400, 14400);
    }

    public static bool IsGuideObject(long id) => id is FirstTroopID or SecondTroopID or FirstBarbarianID or SecondBarbarianID;

    /// <summary>Whether one of the two fights is being played, and the entity belongs to it.</summary>
    public static bool IsOnStage(long id) => IsGuideObject(id)
        && (GuideManager.Instance.IsGuideFightBarbarian || GuideManager.Instance.IsGuideFightSecondBarbarian);

    /// <summary>The march that the player sends first.</summary>
    public static ArmyLandObjData? OwnMarch => TroopHelp.GetArmyLandObjData(FirstTroopID);

    public void CreateFirstBarbarian() => Appear(m_firstBarbarian, FirstBand, m_firstBarbarianPos);

    public void MoveCameraToFirstBarbarian(Action<vector2d> arrived) => LookAt(m_firstBarbarianPos, arrived);

    public void PlayFirstFight(Action ended)
    {
        m_firstFightEndCallback = ended;
        // This march carries the player's Rid as owner from the start; the second gets it only in
        // ReturnToCity.
        m_firstTroop.Publish(m_firstTroop.Army(FirstSoldiers),
            (KEntityPropertyTypeOwner, Get_PropertyField_EntityOwnerData(Proxy<PlayerProxy>().Rid, "")),
            (KEntityPropertyTypeEntityType, Get_PropertyField_EntityTypeData(MarchRow, 1)),
            (KEntityPropertyTypeMap, Get_PropertyField_MapData(m_firstTroopStartPos)),
            (KEntityPropertyTypeMoveSpeed, Get_PropertyField_MoveSpeedData(MoveSpeed)),
            (KEntityPropertyTypeMove, Get_PropertyField_MoveData([m_firstTroopFightPos])),
            Command(FirstBarbarianID, KMarchCommandTargetBattle, KMarchCommandStatusMoving));
        m_clock.After(ApproachDelay, () => LookAt(m_firstBarbarianPos));
        // TravelSeconds is asked only after the move has been announced, here and in the other
        // scenes, because it has to fit the leg just begun: the second march uses it for two
        // different legs.
        m_clock.After(m_firstTroop.TravelSeconds, StartFirstFight);
    }

    public void PlaySecondChase() => m_clock.After(ChaseDelay, () =>
    {
        Appear(m_secondBarbarian, SecondBand, m_secondBarbarianFirstPos, ChaseSpeed, m_secondBarbarianSecondPos);
        AutoMoveMgr.Instance.Insert(SecondBarbarianID);
        m_secondTroop.Publish(m_secondTroop.Army(SecondSoldiers),
            (KEntityPropertyTypeEntityType, Get_PropertyField_EntityTypeData(MarchRow, 1)),
            (KEntityPropertyTypeMap, Get_PropertyField_MapData(m_secondTroopFirstPos)),
            (KEntityPropertyTypeMoveSpeed, Get_PropertyField_MoveSpeedData(ChaserSpeed)),
            (KEntityPropertyTypeMove, Get_PropertyField_MoveData([m_secondTroopSecondPos])),
            Command(0, KMarchCommandTargetPosition, KMarchCommandStatusMoving));

        // That ends whatever the camera was doing.
        if (WorldMainCamera.Instance is { } camera)
            camera.ViewTerrainPos(camera.GetViewCenter().X, camera.GetViewCenter().Y, RecentreMilliseconds);
        m_clock.After(m_secondTroop.TravelSeconds, TurnRound);
    });

    public void MoveCameraToSecondBarbarian(Action<vector2d> arrived) => LookAt(m_secondCameraPos, arrived);

    /// <summary>
    /// Needs the first march at m_firstTroopFightPos, where the first fight left it, and the second
    /// band published by PlaySecondChase.
    /// </summary>
    public void PlayJoinFinalFight(Action ended)
    {
        m_finalFightEndCallback = ended;
        March(m_firstTroop, m_firstTroopFightPos, m_firstTroopFinalFightPos, MoveSpeed, KMarchCommandTargetBattle, KMarchCommandStatusMoving);
        m_clock.After(ApproachDelay, () => LookAt(m_secondCameraPos));
        m_clock.After(m_firstTroop.TravelSeconds, () =>
        {
            Halt(m_firstTroopFinalFightPos);
            m_firstTroop.Publish(Command(SecondBarbarianID, KMarchCommandTargetBattle, KMarchCommandStatusNone));
            // Only this side takes up the fight here: TurnRound sets the band against the second
            // march.
            m_firstTroop.Fight(m_secondBarbarian);
            m_clock.After(RoundSeconds, ContinueFightTogether);
        });
    }

    public void ReturnToCity()
    {
        m_secondTroop.Publish((KEntityPropertyTypeOwner, Get_PropertyField_EntityOwnerData(Proxy<PlayerProxy>().Rid, "")));
        March(m_firstTroop, m_firstTroopFinalFightPos, m_returnPos, ReturnSpeed, KMarchCommandTargetMoveBack, KMarchCommandStatusMoveback);
        March(m_secondTroop, m_secondTroopFightPos, m_returnPos, ReturnSpeed, KMarchCommandTargetMoveBack, KMarchCommandStatusMoveback);
        if (WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(FirstTroopID) is { } formation)
            Notify(CmdConstant.AutoFollowTroopReturnCity, formation.Object);
        m_clock.After(ReturnSeconds, () =>
        {
            RemoveMarches();
            Notify(CmdConstant.CancelCameraFollow);
        });
    }

    /// <summary>Nothing of the film stays on the map, and nothing more comes.</summary>
    public void ClearData()
    {
        // The clock goes first; a step still waiting could otherwise publish an entity again after
        // its removal.
        m_clock.Stop();
        RemoveMarches();
        Post(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { (ulong)FirstBarbarianID, (ulong)SecondBarbarianID } });
    }

    private static (EntityPropertyType, Google.Protobuf.IMessage) Command(long target, MarchCommandTarget kind, MarchCommandStatus status) =>
        (KEntityPropertyTypeMarchCommand, Get_PropertyField_MarchCommand(target, kind, status));

    /// <summary>
    /// For an army already on the map. The command notice tells what the march is for and the path
    /// notice how it moves, so both are sent together.
    /// </summary>
    private static void March(
        FilmArmy army, vector2d from, vector2d to, long speed, MarchCommandTarget target, MarchCommandStatus status)
    {
        Simulate_MarchCommandUpdateNotice(army.Id, from, to, target, status);
        Simulate_EntityMovePathNotice(army.Id, (ulong)speed, army.Radius, [from, to]);
    }

    /// <summary>
    /// Without a goal the band stands: speed is then ignored, and neither speed nor path is
    /// published.
    /// </summary>
    private static void Appear(FilmArmy barbarians, long units, vector2d place, long speed = 0, vector2d? goal = null)
    {
        var born = (KEntityPropertyTypeBarbarian, Get_PropertyField_BarbariansData(ServerNow, barbarians.Id));
        var row = (KEntityPropertyTypeEntityType, Get_PropertyField_EntityTypeData(BarbarianRow, 1));
        var map = (KEntityPropertyTypeMap, Get_PropertyField_MapData(place));
        if (goal == null)
            barbarians.Publish(barbarians.Army(units), row, map, born);
        else
            barbarians.Publish(barbarians.Army(units), row, map,
                (KEntityPropertyTypeMoveSpeed, Get_PropertyField_MoveSpeedData(speed)), born,
                (KEntityPropertyTypeMove, Get_PropertyField_MoveData([goal])));
    }

    private static void LookAt(vector2d place, Action<vector2d>? arrived = null)
    {
        // Without a camera arrived does not run; the film's own steps therefore go by m_clock and
        // leave arrived to callers.
        if (WorldMainCamera.Instance is not { } camera)
            return;

        var view = PosHelper.ServerPosToClientV2(place);
        camera.SetCameraDxf(MarchFollow.FightZoom, PanMilliseconds);
        camera.ViewTerrainPos(view.X, view.Y, PanMilliseconds, () => arrived?.Invoke(place));
    }

    private static void RemoveLine(long id) => WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine().RemoveTroopLine(id);

    private static void RemoveMarches()
    {
        RemoveLine(FirstTroopID);
        RemoveLine(SecondTroopID);
        Post(new MsgGS2CLRemovePlayerEntityNotice { EntityIds = { (ulong)FirstTroopID, (ulong)SecondTroopID } });
    }

    private static void Bury(long barbarians)
    {
        Post(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { (ulong)barbarians } });
        Notify(CmdConstant.MapRemoveMonsterFightHud, barbarians);
    }

    private vector2d FromCity(int x, int y) => new() { X = m_cityPos.x + x, Y = m_cityPos.y + y };

    /// <summary>A march fights where the server has last said that it stands.</summary>
    private static void Halt(vector2d place)
    {
        RemoveLine(FirstTroopID);
        Simulate_EntityStopMoveNotice(FirstTroopID, place);
    }

    private void StartFirstFight()
    {
        Halt(m_firstTroopFightPos);
        m_firstTroop.Publish(Command(FirstBarbarianID, KMarchCommandTargetBattle, KMarchCommandStatusNone));
        m_firstTroop.Fight(m_firstBarbarian);
        m_firstBarbarian.Fight(m_firstTroop);
        m_clock.After(RoundSeconds, ContinueFirstFight);
    }

    private void ContinueFirstFight()
    {
        if (m_firstBarbarian.Units > 0)
        {
            // With 25 to 40 lost in a strike, the band of 150 lasts four to six strikes. The round
            // after the last one finds it beaten, and the callback comes FirstFightTime later.
            m_firstTroop.Strike(m_firstBarbarian, Dice.Range(25, 40), Dice.Range(5, 20));
            m_clock.After(RoundSeconds, ContinueFirstFight);
            return;
        }

        // Only the callback waits; the burial and the rest below happen at once, and the march is
        // left at the point from which PlayJoinFinalFight sends it on.
        m_clock.After(FirstFightTime, () => m_firstFightEndCallback?.Invoke());
        Bury(FirstBarbarianID);
        m_firstTroop.Rest();
        Simulate_EntityStopMoveNotice(FirstTroopID, m_firstTroopFightPos);
    }

    private void TurnRound()
    {
        Simulate_EntityMovePathNotice(
            SecondTroopID, (ulong)ChaseSpeed, m_secondTroop.Radius, [m_secondTroopSecondPos, m_secondTroopThirdPos]);
        m_clock.After(m_secondTroop.TravelSeconds, () =>
        {
            Simulate_EntityStopMoveNotice(SecondTroopID, m_secondTroopThirdPos);
            Simulate_EntityStopMoveNotice(SecondBarbarianID, m_secondBarbarianSecondPos);
            m_secondTroop.Publish(Command(SecondBarbarianID, KMarchCommandTargetBattle, KMarchCommandStatusMoving));
            m_secondTroop.Fight(m_secondBarbarian);
            m_clock.After(0, () =>
            {
                // The stop notices carry new places, so both sides close up without a march: the
                // gap shrinks from 2920 by 3400 to 1420 by 1900.
                Simulate_EntityStopMoveNotice(SecondTroopID, m_secondTroopFightPos);
                Simulate_EntityStopMoveNotice(SecondBarbarianID, m_secondBarbarianFightPos);
                m_secondBarbarian.Fight(m_secondTroop);
                ContinueSecondFight();
            });
        });
    }

    /// <summary>It goes on, ever more slowly, until the first march joins.</summary>
    private void ContinueSecondFight()
    {
        if (m_togetherFightBegin)
            return;

        // 360 times 0.8 is 288: at 15 to 40 a strike the band falls below that after two to five
        // strikes, and keeps at least 248. The rounds then go on at the same pace without a
        // strike, waiting for the flag.
        if (m_secondBarbarian.Units >= SecondBand * ShareForBoth)
            m_secondTroop.Strike(m_secondBarbarian, Dice.Range(15, 40), Dice.Range(5, 20));
        m_clock.After(RoundSeconds, ContinueSecondFight);
    }

    private void ContinueFightTogether()
    {
        // This ends ContinueSecondFight at its next round; otherwise both loops would have the
        // second march strike.
        m_togetherFightBegin = true;
        if (m_secondBarbarian.Units > 0)
        {
            // Both marches lose the same number, own, while the band loses first and second twice
            // over: with 20 and 15 that is 70 in a round. Math.Max keeps the second half from
            // going below zero, as with 30 left it would give -5.
            var (first, second, own) = (Dice.Range(10, 25), Dice.Range(10, 25), Dice.Range(5, 20));
            m_firstTroop.Strike(m_secondBarbarian, first, own);
            m_secondTroop.Strike(m_secondBarbarian, second, own);

            // The band is tired, and loses as many again.
            m_secondBarbarian.Publish(m_secondBarbarian.Army(Math.Max(0, m_secondBarbarian.Units - first - second)));
            m_clock.After(RoundSeconds, ContinueFightTogether);
            return;
        }

        AudioManager.Instance.PlayEvent("control_reset_battle_vol");
        Bury(SecondBarbarianID);
        m_firstTroop.Rest();
        m_secondTroop.Rest();
        // These are the places from which ReturnToCity sends the marches off; the callback, unlike
        // the first fight's, comes without a wait.
        Simulate_EntityStopMoveNotice(FirstTroopID, m_firstTroopFinalFightPos);
        Simulate_EntityStopMoveNotice(SecondTroopID, m_secondTroopFightPos);
        m_finalFightEndCallback?.Invoke();
    }
}
