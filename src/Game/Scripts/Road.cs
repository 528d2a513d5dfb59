/*
 * Gives a script its commands, places and numbers, and carries them out against the session, its
 * local server and further players. Join must come first, since it sets the script whose driver
 * does all the waiting. Requests wait until the client is in the game, are sent, and then wait for
 * their reply; interruptions wait until the client has come back. A place is a function that waits
 * until a point of the world can be tapped and then gives its screen position.
 */
using Client;
using Engine.UI;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Protocol;
using Protomsg;
using Server;

namespace Launcher;

/// <summary>What a script can do with the whole game, beyond its input: the world, the link, other players and the map.</summary>
internal sealed class Road(Session session) : IDisposable
{
    /// <summary>The graphic behind all windows, which passes touches on to the map.</summary>
    private const string MapSurface = "InputBg";

    /// <summary>A window, or a camera that is about to leave, has its time before the view is moved.</summary>
    private const int FramesToAppear = 60;

    private readonly Dictionary<string, OtherPlayer> _others = [];
    private ScriptFile _script = null!;

    /// <summary>
    /// The "or" belongs to the pattern, not to the whole condition: the city mediator must be
    /// settled or waiting to land, on top of everything before it.
    /// </summary>
    private static bool IsInGame => FindMediator<GlobalLoggingMediator>()?.IsCacheLoginDataCompleted() == true
        && UI.s_mainInterface.IsOpen && !UI.s_reConnecting.IsOpen && !UI.s_Loading.IsOpen
        && Global<CityGlobalMediator>() is { IsSettled: true } or { IsWaitingToLand: true };

    private ScriptDriver Driver => _script.Driver;

    private GameServer Server => session.LocalServer ?? throw new ScriptException("That needs the local server.");

    public static ScriptException RefusalOf(IMessage request, int code) => new($"The server refuses it: {(ErrorCode)code}."
        + (request is MsgCL2GSPMCommandRequest gm ? $" Usage: {GameServer.UsageOf(gm.Command)}" : ""));

    public void Join(ScriptFile script)
    {
        _script = script;
        if (session.Options.Language is { } language)
            Wording.Use(language);
        script.Commands["scenario"] = _ => EnterScenario();
        script.Commands["gm"] = words => Gm(string.Join(' ', words));
        // The number is parsed before anything is sent, so a word that is none fails here. "60"
        // becomes the command "time +60".
        script.Commands["skip"] = words => Gm($"time +{long.Parse(words[0])}");
        script.Commands["cut"] = _ => Interrupt(Server.Faults.DropLinks);
        script.Commands["sleep"] = words => Interrupt(() => ((ManualClock)Time.Clock).Sleep(long.Parse(words[0])));
        script.Commands["restart"] = Restart;
        script.Commands["stop"] = _ => session.StopServer();
        script.Commands["platform"] = words => StandInSdk.Current.Switches = StandInSwitches.Parse(Json(words));
        script.Commands["guide"] = words => new GuideFollower(Driver).Follow(words);
        script.Commands["wander"] = Wander;
        // Only the type of the message matters, so its name alone is read and the second word is
        // free for the number.
        script.Commands["refuse"] = words => Server.Faults.RefuseNext(ReadMessage(words[..1]).GetType(), int.Parse(words[1]));
        script.Commands["lose"] = words => Server.Faults.LoseReply(ReadMessage(words).GetType());
        script.Commands["send"] = words => Ask(ReadMessage(words));
        script.Commands["push"] = words => Push(ReadMessage(words));
        // After the player's name, "gm" makes the rest one command text; otherwise the rest is a
        // message name with its JSON.
        script.Commands["other"] = words => Other(words[0]).Ask(
            words[1] == "gm" ? new MsgCL2GSPMCommandRequest { Command = string.Join(' ', words[2..]) } : ReadMessage(words[1..]));
        script.Commands["receives"] = words => AwaitAtOther(Other(words[0]), words[1], Json(words[2..]));
        script.Places["map"] = PointOnMap;
        script.Places["cell"] = cell => PointOf($"the cell {cell.X},{cell.Y}", () => CityPlaces.Cell(cell));
        script.Places["near"] = way => PointOf($"the ground {way.X},{way.Y} from the city", () => MarchReadings.Near(way));
        MarchReadings.AddTo(script.Numbers);
        CityPlaces.AddTo(script.Numbers);
        script.NamedPlaces["building"] = name => PointOf($"the building {name}", () => CityPlaces.Building(name));
        script.NamedPlaces["object"] = kind => PointOf($"the nearest {kind}", () => MapObjects.PlaceOf(kind));
        script.NamedPlaces["land"] = kind => PointOf($"room for a city on {kind} land", () => MapObjects.RoomOn(kind));
        script.Commands["look"] = words => MapObjects.Look(Driver, words);
        MapObjects.AddTo(script.Numbers);
        PlayerReadings.AddTo(script.Numbers);
        ArmyReadings.AddTo(script.Numbers);
        Driver.FrameEnded += KeepOthersAlive;
    }

    /// <summary>
    /// The entries stay in the dictionary: a closed player has no stream, so Enter logs him in
    /// again with the same account. Interrupt calls this too, so it has to bear repeated calls.
    /// </summary>
    public void Dispose()
    {
        foreach (var other in _others.Values)
            other.Dispose();
    }

    /// <summary>A script's words lose their double quotes, so it writes JSON with single ones.</summary>
    private static string Json(string[] words) => string.Join(' ', words).Replace('\'', '"');

    /// <summary>
    /// The first word is the message's name, the rest its JSON. Without JSON an empty object is
    /// parsed, which leaves the fields at their defaults.
    /// </summary>
    private static IMessage ReadMessage(string[] words)
    {
        var kind = MessageCatalog.All.FirstOrDefault(kind => kind.Name == words[0])
            ?? throw new ScriptException("There is no such message.");
        try
        {
            var message = kind.Creator().Descriptor;
            // Lets the parser resolve packed Any values whose types are declared in the message's
            // own file or in those it imports.
            var packable = TypeRegistry.FromFiles(message.File);
            return new JsonParser(JsonParser.Settings.Default.WithTypeRegistry(packable))
                .Parse(words.Length > 1 ? Json(words[1..]) : "{}", message);
        }
        catch (Exception error) when (error is InvalidProtocolBufferException or InvalidJsonException)
        {
            throw new ScriptException(error.Message);
        }
    }

    /// <summary>
    /// Starts nothing itself: it checks that the session was given a scenario and waits until the
    /// game is entered.
    /// </summary>
    private void EnterScenario()
    {
        if (session.Options.Scenario == null)
            throw new ScriptException("This must be the script's first command.");
        AwaitGame();
    }

    private void AwaitGame() => Driver.WaitUntil(() => IsInGame, () => "the game has not been entered.");

    private void Gm(string command) => Ask(new MsgCL2GSPMCommandRequest { Command = command });

    /// <summary>Ends with the reply, which has the next id. The very few requests that have none are only sent.</summary>
    private void Ask(IMessage request)
    {
        AwaitGame();
        // No frame may be played between this and Await, which registers the listener: a reply
        // that came earlier would go unheard.
        Send(request);
        var messages = ProtobufFactory.Instance;
        var replyId = messages.GetMessageTypeId(request.GetType()) + 1;
        // A request with the id 100 has its reply at 101. If the factory knows no request for 101,
        // there is nothing to wait for.
        if (messages.GetMessageRequestId(replyId) == 0)
            return;

        // A reply that is no IReply, or whose code is 0, counts as success.
        if (Await(messages.GetMessageData(replyId)!.Name) is IReply { ErrorCode: not 0 and var code })
            throw RefusalOf(request, code);
    }

    private void Push(IMessage notice)
    {
        AwaitGame();
        Server.Broadcast(notice);
        Driver.Pause(0.05);
    }

    /// <summary>
    /// Joined actions run in the order written: without a word the server restarts before the
    /// client, while "client 3600" restarts the client first and then skips the server's time.
    /// </summary>
    private void Restart(string[] words) => Interrupt(words switch
    {
        [] => (Action)session.RestartServer + session.RestartClient,
        ["server"] => session.RestartServer,
        ["client"] => session.RestartClient,
        ["client", var away] => (Action)session.RestartClient + (() => Server.SkipTime(long.Parse(away))),
        _ => throw new FormatException("Restart the server, the client, or without a word both."),
    });

    private void Wander(string[] words)
    {
        // The payment logs it as an error, and whoever taps everywhere does it now and then.
        _script.Tolerate("User cancels the purchase");
        // "wander 600 7 calm" plays 600 seconds with seed 7 and no interruptions. The second word
        // is parsed as the seed whenever there is one, so "calm" has to come after a seed.
        new Wanderer(
            Driver, seed: words.Length > 1 ? int.Parse(words[1]) : 1, () => _script.HasFailed,
            words.Contains("calm") ? [] :
            [
                ("loses the link", () => Interrupt(Server.Faults.DropLinks)),
                ("starts the game again", () => Interrupt(session.RestartClient)),
                ("has the server start again", () => Interrupt(session.RestartServer)),
                ("lets an hour pass", () => Gm("time +3600")),
            ],
            session.RestartClient).Play(double.Parse(words[0]));
    }

    /// <summary>Ends when the client has found its way back into the game by itself.</summary>
    private void Interrupt(Action interruption)
    {
        AwaitGame();

        // They come back with their next command.
        Dispose();
        interruption();
        // Waiting for a new reply matters: IsInGame alone could still be true from before the
        // interruption and end the wait at once.
        Await(nameof(MsgGS2CLEnterGameReply));
        Driver.Pause(0.1);
        AwaitGame();
    }

    /// <summary>
    /// Heard is null until the message comes, so the wait ends only with a message that has a body.
    /// </summary>
    private object Await(string message)
    {
        var listener = new Listener(message);
        AppFacade.GetInstance().RegisterMediator(listener);
        try
        {
            Driver.WaitUntil(() => listener.Heard != null, () => $"{message} has not come.");
            return listener.Heard!;
        }
        finally
        {
            // Played line by line, the game goes on after a failure.
            AppFacade.GetInstance().RemoveMediator(listener.MediatorName);
        }
    }

    private OtherPlayer Other(string name)
    {
        // The scenario is for the world's first player.
        AwaitGame();
        // The count is taken before the new entry goes in, so the first name gets account 1 and
        // the second account 2.
        if (!_others.TryGetValue(name, out var other))
            _others[name] = other = new OtherPlayer((ulong)_others.Count + 1);
        // Does nothing while he is connected, so each command can pass through here; after an
        // interruption it connects him anew.
        other.Enter(Server.Port);
        _script.Numbers.Remember(name, other.PlayerId);
        _script.Numbers.Remember("me", Proxy<PlayerProxy>().Rid);
        return other;
    }

    /// <summary>
    /// Take removes the message it finds, so a script that waits twice for the same text needs two
    /// such messages.
    /// </summary>
    private void AwaitAtOther(OtherPlayer other, string message, string text) =>
        Driver.WaitUntil(() => other.Take(message, text), () => $"he has received only this:\n{other.Describe(message)}");

    /// <summary>
    /// Every 600th frame each connected player sends a keep-alive and reads what has piled up for
    /// him. CatchUp returns at once for a closed one.
    /// </summary>
    private void KeepOthersAlive()
    {
        const int FramesBetween = 600;
        if (Time.Frame % FramesBetween != 0)
            return;
        foreach (var other in _others.Values)
            other.CatchUp();
    }

    /// <summary>
    /// Scales by the factor that PointOf's message divides by, so a script gives map positions in
    /// the unit in which it is told them.
    /// </summary>
    private Vector2 PointOnMap(Vector2 position) =>
        PointOf($"the map position {position.X},{position.Y}", () => PosHelper.UnitV2ToClientUnitV3(position * PosHelper.Const6));

    /// <summary>
    /// The screen point of a place of the world, once the camera rests and no window lies over it. One off screen, or under the main screen's
    /// buttons, is brought into view, as a player would.
    /// </summary>
    private Vector2 PointOf(string what, Func<Vector3?> place)
    {
        Vector2? point = null;
        var (obstacle, hiddenFrames) = ("", 0);
        Driver.WaitUntil(IsFree, () => $"{what} {obstacle}.");
        return point!.Value;

        // Runs at each check of the wait and keeps its state in the captured variables: the last
        // screen point, what is in the way, and for how many checks the place has been hidden.
        bool IsFree()
        {
            var (before, camera) = (point, Scene.FindComponent<WorldMainCamera>());
            var ground = place();
            Vector3? seen = ground == null ? null : camera?.GetCamera().WorldToScreenPoint(ground.Value);
            // A point behind the camera also projects to some X and Y, so Z must be positive
            // before the position on screen means anything.
            point = seen is { Z: > 0 } inFront && new Rect(default, Screen.Size).Contains(inFront.XY()) ? inFront.XY() : null;
            var cover = point == null ? null : UIRaycast.Top(point.Value).Object;
            // The first obstacle that applies is told. A missing camera also leaves seen null and
            // so ends in the first case, which is why the later ones may rely on the camera. To
            // count as resting, the point must have been visible at the previous check too and
            // have moved by less than 1 since.
            obstacle = seen == null ? "is not there, or cannot be reached"
                : point == null ? $"is not on screen, whose middle is {camera?.GetViewCenter() / PosHelper.Const6:0.#}"
                : cover is { Name: not MapSurface } ? $"is covered by \"{cover}\""
                : before == null || camera!.IsAutoMoving() || Vector2.Distance(before.Value, point.Value) >= 1 ? "keeps moving"
                : "";

            // Another window over the place does not make it hidden: the view then stays put and
            // the wait goes on until the window has gone.
            var isHidden = seen != null && (point == null || UI.s_mainInterface.uiObj is { } buttons && cover?.IsWithin(buttons) == true);
            // The count starts over as soon as the place shows, the camera moves by itself or the
            // pointer is held, so the view is moved from the 61st hidden check in a row.
            hiddenFrames = isHidden && !camera!.IsAutoMoving() && !Input.PointerHeld ? hiddenFrames + 1 : 0;
            if (hiddenFrames > FramesToAppear)
                MoveTowards(camera!, ground!.Value.XZ());
            return obstacle.Length == 0;
        }

        static void MoveTowards(WorldMainCamera camera, Vector2 ground)
        {
            // Covers a twentieth of the remaining way at each call: from 0 towards 100 it reaches
            // 5, then 9.75, slowing as it nears the place.
            var centre = Vector2.Lerp(camera.GetViewCenter(), ground, 0.05f);
            camera.ViewTerrainPos(centre.X, centre.Y, WorldMainCamera.INVALID_FLOAT_VALUE);
        }
    }

    private sealed class Listener(string message) : GameMediator
    {
        public object? Heard { get; private set; }

        protected override void Listen() => OnRaw(message, notification => Heard = notification.Body);
    }
}
