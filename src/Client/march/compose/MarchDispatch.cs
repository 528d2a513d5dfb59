/*
 * Checks the march held by a MarchDraft and turns it into the request that fits its order. Approve
 * comes first and Send second: Send does not repeat the checks on heroes, soldiers and action
 * points. It can still refuse with a tip, for instance when the target has gone. Rallies and
 * marches leave through the Departure of TroopProxy, builders through MarchOrders, and a troop of
 * the expedition through ExpeditionProxy.
 */
using Protomsg;

namespace Client;

/// <summary>Checks a composed march, and sends it off as a march, a rally, builders or a troop of the expedition.</summary>
public sealed class MarchDispatch(MarchDraft draft, MarchFigures figures)
{
    private const int NoHero = 200072, NoSoldiers = 200011, CarriesNothing = 500208, TargetGone = 200001, NoRoom = 200009;
    private const int SecondsText = 300028, MinutesText = 180610;
    /// <summary>
    /// Added to Order.timesType when a rally is launched: a timesType of 0 sends 10, one of 20
    /// sends 30.
    /// </summary>
    private const int FirstRallyTime = 10;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private OpenPanelData Order => draft.Order;

    /// <summary>In client units; without a target, the open ground that was chosen.</summary>
    private Vector2 Place => draft.Target is { } target ? TroopHelp.GetShownPos(target).XZ() : Marches.GetTroopMoveSpacePos();

    /// <summary>Whether the window has done its work. If not, the player has been told why.</summary>
    public bool Approve()
    {
        // The speed is worked out from the chosen soldiers, so zero is taken to mean that there
        // are none. A missing captain is reported before that.
        if (draft.Captain == null || figures.Speed <= 0)
            return Refuse(draft.Captain == null ? NoHero : NoSoldiers);
        // Neither the expedition nor the guide's fight is checked for action points, load or
        // soldiers.
        if (MarchDraft.IsExpedition || GuideManager.Instance.IsGuideFightBarbarian)
            return true;

        if (figures.CostsActionPoints && Proxy<PlayerProxy>().ActionPower < figures.ActionPoints)
        {
            PlayerDataHelp.ShowActionUI(figures.ActionPoints);
            return false;
        }

        // The load is counted in units of the resource, so below 1 the march would bring nothing
        // home.
        if (draft is { Purpose: TroopAttackType.Collect, Target: RssCollectLandObjData } && figures.Load < 1)
            return Refuse(CarriesNothing);
        return OrderChecks.RequireSoldiers(draft.Soldiers.Units());
    }

    /// <summary>
    /// The order of the branches matters. Joining a rally and building use Order.id or Order.pos
    /// and must come before the test for a lost target. That test needs an id: an order with id 0
    /// goes to open ground and has no target to lose.
    /// </summary>
    public void Send()
    {
        if (MarchDraft.IsExpedition)
            Proxy<ExpeditionProxy>().Deploy(Order.ExpeditionTroopIndex, draft.CaptainId, draft.DeputyId, draft.Soldiers.Units());
        else if (GuideManager.Instance.IsGuideFightBarbarian)
            StageFirstMarch();
        else if (Order.type == OpenPanelType.JoinRally)
            JoinRally();
        else if (Order.type == OpenPanelType.GuildBuilding)
            SendBuilders();
        else if (Order.id != 0 && draft.Target == null)
            Refuse(TargetGone);
        else if (Order.type == OpenPanelType.CreateRally)
            LaunchRally();
        else if (Order.type != OpenPanelType.None)
            SendMarch();
    }

    /// <summary>
    /// Returns false so that Approve can show the tip and fail in one statement. The callers in
    /// Send ignore the result.
    /// </summary>
    private static bool Refuse(int text)
    {
        Tip.CreateTip(text).Show();
        return false;
    }

    /// <summary>
    /// The cast binds before the multiplication, so the fraction is dropped: 12.7 becomes 12 and
    /// then 12000.
    /// </summary>
    private static (int x, int y) WholeUnits(Vector2 place) => ((int)place.X * 1000, (int)place.Y * 1000);

    /// <summary>
    /// Converts the coordinates as they are, without cutting them to whole units first.
    /// </summary>
    private static (int x, int y) Exactly(Vector2 place) =>
        (PosHelper.ClientUnitToServerUnit(place.X), PosHelper.ClientUnitToServerUnit(place.Y));

    /// <summary>
    /// Sends no request from here: it plays the voice of the civilisation's hero, if there is one,
    /// and notifies the guide.
    /// </summary>
    private static void StageFirstMarch()
    {
        var civilisation = Data.Find<ChooseInfluenceDefine>((int)Proxy<PlayerProxy>().Country);
        if (Data.Find<HeroDefine>(civilisation?.hero ?? 0) is { } hero)
            AudioManager.Instance.PlaySound(hero.voiceMove);
        Notify(CmdConstant.GuideFirstMarch);
    }

    private void LaunchRally()
    {
        var (x, y) = WholeUnits(Place);
        Marches.Departure.Send<MsgGS2CLCreateGuildMarchReply>(() => Proxy<RallyTroopsProxy>().SendBCLaunchRally(
            draft.CaptainId, draft.DeputyId, draft.Soldiers.Units(), Order.id, new vector2d { X = x, Y = y },
            FirstRallyTime + Order.timesType));
    }

    private void JoinRally()
    {
        // In whole seconds, rounded up by MarchFigures. The question appears only if this exceeds
        // joinRallyTimes times rallyJoinTips. Up to 60 it names seconds, above that full minutes:
        // 150 seconds are shown as 2 minutes.
        var seconds = figures.Seconds;
        if (Proxy<RallyTroopsProxy>().GetGuildMarchInfo(Order.id) == null)
            Refuse(TargetGone);
        else if (Order.joinRallyTimes * Data.Config.rallyJoinTips < seconds)
            TroopHelp.ShowDistanceCheckPanel(Join, seconds <= 60 ? Text(SecondsText, seconds) : Text(MinutesText, seconds / 60));
        else
            Join();

        // The target id is that of the rally, while the place comes from the order.
        void Join() => March(TroopAttackType.Assembled, Order.id, Exactly(Order.pos));
    }

    private void SendBuilders()
    {
        // A rallyTroopNum of 0 sets no limit. A total equal to the number still passes.
        if (Order.rallyTroopNum != 0 && Order.rallyTroopNum < draft.Soldiers.Total)
        {
            Refuse(NoRoom);
            return;
        }

        var army = new Protomsg.ArmyData
        {
            Hero1 = (uint)draft.CaptainId,
            Hero1Level = (uint)(draft.Captain?.level ?? 0),
            Hero2 = (uint)draft.DeputyId,
            Hero2Level = (uint)(draft.Deputy?.level ?? 0),
            Radius = (uint)PosHelper.ClientUnitToServerUnit(figures.Radius),
        };
        army.CurrentTroops.Add(draft.Soldiers.Units()
            .Select(unit => new Protomsg.TroopData { TroopId = (uint)unit.unitId, TroopUints = (uint)unit.unitCount }));
        MarchOrders.Build(Marches.Departure, Order, marchIndex: 0, army);
    }

    // Whatever has become of the target meanwhile, the order is the one that the player has chosen: the server refuses it if it no longer fits.
    // War fever and the loss of the shield follow when the server has accepted the march.
    private void SendMarch()
    {
        var (target, place) = (draft.Target, Place);
        // An order to reinforce overrides the purpose of the draft.
        var type = Order.type == OpenPanelType.Reinfore ? TroopAttackType.Reinforce : draft.Purpose;
        if (target != null && Order.GoesBeside)
        {
            var city = PosHelper.UnitV2ToClientUnitV3(Proxy<CityBuildingProxy>().RolePos);
            var stop = TroopHelp.getMarchPos(city, TroopHelp.GetRssRadius(target), PosHelper.UnitV2ToClientUnitV3(place));
            // The march goes to a spot next to the target and not to the object, hence Space and a
            // target id of 0.
            March(TroopAttackType.Space, 0, ((int)stop.x, (int)stop.y));
        }
        else if (type == TroopAttackType.Attack && !Order.IsEnemyThere)
        {
            Refuse(TargetGone);
        }
        else if (type == TroopAttackType.Attack && target is RssCollectLandObjData point)
        {
            // The attack is aimed at the enemy on the point and not at the point itself, so
            // EnemyId takes the place of Order.id. The branch above has made sure that an enemy is
            // there.
            March(type, Order.EnemyId, Exactly(point.objectPos));
        }
        else if (type != TroopAttackType.Attack || FightHelper.Instance.CheckStronghold(Order.id, OpenPanelType.None))
        {
            // Only an attack has to pass CheckStronghold. If that says no, nothing is sent from
            // here.
            March(type, Order.id, WholeUnits(place));
            if (target is BarbarianLandObjData && Proxy<PlayerProxy>().BarbarianLevel == 0)
                WatchFirstFight(place);
        }
    }

    /// <summary>The choice of the march has left the camera far out, and the first victory is to be seen.</summary>
    private static void WatchFirstFight(Vector2 place)
    {
        var camera = WorldMainCamera.Instance!;
        camera.SetCameraDxf(MarchFollow.FightZoom, MarchFollow.FlightTime);
        camera.ViewTerrainPos(place.X, place.Y, MarchFollow.FlightTime);
    }

    /// <summary>
    /// Heroes and soldiers are read from the draft when Departure runs the function, whereas type,
    /// target and place are fixed at the call.
    /// </summary>
    private void March(TroopAttackType type, long targetId, (int x, int y) place) =>
        Marches.Departure.Send<MsgGS2CLCreateMarchReply>(() => Marches.SendNewMsgMarchRequest(
            draft.CaptainId, draft.DeputyId, draft.Soldiers.Units(), type, targetId, place, isSituStation: false));
}
