using System.Globalization;
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>
/// Records the messages and views of every connection to a game server, and plays such a record again without one. Only developer
/// mode has it.
/// </summary>
public sealed class MessageRecordMediator : GameMediator
{
    public const string NameMediator = nameof(MessageRecordMediator);

    private const float PanelWidth = 300;
    private const int KeptFiles = 10;

    private static readonly DebugTextStyle s_style = new(Color.Red, 40);

    private readonly List<RecordCmd> m_records = [];
    private RecordFile? m_file;
    private ProtobufAp? m_layer;
    private SceneObject? m_root;
    private int m_next;
    private long m_clock;

    /// <summary>Also write what is loaded as text, into the folder of the player's data.</summary>
    public bool needToSave { get; set; }

    /// <summary>The file being written, or the one loaded last.</summary>
    public string filePath { get; private set; } = "";

    private static WorldMainCamera? Camera => WorldMainCamera.Instance;

    /// <summary>The live login waits for the fog too before it asks for the player's data.</summary>
    private static bool IsSceneReady => FindMediator<FogSystemMediator>() is not { FogSystem: null };

    public override void OnRemove()
    {
        base.OnRemove();
        Camera?.RemoveViewChange(OnViewChange);
        m_root.OrNull()?.DestroyNow();
        Time.Scale = 1;
        StopRecording();
    }

    public override void Update()
    {
        if (m_next == m_records.Count || !IsSceneReady)
            return;

        while (m_next < m_records.Count && m_records[m_next].time <= m_clock)
            Replay(m_records[m_next++]);
        m_clock += (long)(Time.Delta * 1000 * 10000);
    }

    public void SaveToFile()
    {
        Write(file => file.Dispose());
        m_file = null;
    }

    public void SaveAsLocalFile(string text) => File.AppendAllText(Path.Combine(AppFolders.Persistent, $"{m_clock}.txt"), text);

    /// <summary>One part of a path, whatever has been typed as the account.</summary>
    internal static string FolderOf(string account)
    {
        var name = string.Concat(account.Select(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' ? letter : '_'));
        return name.Length == 0 ? "_" : name[..Math.Min(name.Length, 64)];
    }

    protected override void Listen()
    {
        On(CmdConstant.NetEvent, OnNetEvent);
        On(CmdConstant.PlayRecord, Load);
    }

    protected override void BindUIData() => Camera?.AddViewChange(OnViewChange);

    protected override void BindUIEvent()
    {
        m_root = new SceneObject(NameMediator) { Persistent = true };
        m_root.Add<OnGuiHandler>().BindEvent(DrawCounter);
    }

    private static void Replay(RecordCmd record)
    {
        if (record.mode == RecordKind.View)
        {
            var (x, z, zoom) = (record.view.X, record.view.Y, record.view.Z);
            Camera?.ViewTerrainPos(x, z, 0, () => Camera?.SetCameraDxf(zoom, 0));
        }
        else if (record.mode == RecordKind.Received)
        {
            ProtobufAp.Publish(record.message!.msg);
        }
    }

    private void OnNetEvent(NetEvent netEvent)
    {
        StopRecording();
        var net = Proxy<NetProxy>();
        if (netEvent == NetEvent.ConnectComplete && net.GetLoginState() == LoginState.ConnectGameServer)
            StartRecording(net);
    }

    private void StartRecording(NetProxy net)
    {
        m_layer = net.netClient!;
        (m_layer.IsNetworkingViewerEnable, m_layer.IsIgnoreMessage) = (true, false);
        m_layer.OnSendMessage += OnSendMessage;
        m_layer.OnReceiveMessage += OnReceiveMessage;
        var start = Time.Clock.GetLocalNow().ToString("yyyy-MM-dd-HH_mm_ss_ffff", CultureInfo.InvariantCulture);
        filePath = Path.Combine(AppFolders.Temporary, "MsgRecord", FolderOf(net.MUserName), start);
        Log.Info($"MessageRecord:{filePath}");
        try
        {
            m_file = new RecordFile(filePath);

            // They are named by their time.
            foreach (var old in Directory.GetFiles(Path.GetDirectoryName(filePath)!).Order(StringComparer.Ordinal).SkipLast(KeptFiles))
                File.Delete(old);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{filePath} cannot be written: {error.Message}");
        }
    }

    private void StopRecording()
    {
        if (m_layer != null)
        {
            (m_layer.IsNetworkingViewerEnable, m_layer.IsIgnoreMessage) = (false, true);
            m_layer.OnSendMessage -= OnSendMessage;
            m_layer.OnReceiveMessage -= OnReceiveMessage;
            m_layer = null;
        }

        SaveToFile();
    }

    /// <summary>The login request holds the key of the session, which belongs neither into a file nor into the log.</summary>
    private void OnSendMessage(int id, IMessage message)
    {
        var isLogin = message is MsgCL2GSLoginRequest;
        if (Log.IsAllowed(LogKind.Log))
            Log.Info($"客户端请求消息 {id} {ProtobufFactory.Instance.GetMessageData(id)?.Name ?? "NoName"} {(isLogin ? null : message)}");
        if (!isLogin)
            Write(file => file.Write(RecordKind.Sent, id, message));
    }

    private void OnReceiveMessage(int id, IMessage message, float cost)
    {
        if (Log.IsAllowed(LogKind.Log))
            Log.Info($"客户端收到消息包 {id} {message.GetType().Name} {message} {cost} ");
        if (message is not MsgGS2CLLoginReply)
            Write(file => file.Write(RecordKind.Received, id, message));
    }

    /// <summary>The player's drags and the game's flights come back by themselves; only where they end is recorded.</summary>
    private void OnViewChange(float x, float z, float zoom)
    {
        if (Camera is { } camera && !camera.IsAutoMoving() && !camera.IsSlipping())
            Write(file => file.Write(x, z, zoom));
    }

    /// <summary>A record that cannot go on, as on a full disk, ends there: the game must get its messages all the same.</summary>
    private void Write(Action<RecordFile> write)
    {
        if (m_file is not { } file)
            return;

        try
        {
            write(file);
        }
        catch (IOException error)
        {
            Log.Warning($"{filePath} ends here: {error.Message}");
            m_file = null;
            Guard.Run(file.Dispose);
        }
    }

    private void Load(string path)
    {
        filePath = path;
        var records = RecordFile.Read(path);
        if (needToSave)
            SaveAsLocalFile(string.Concat(records.Where(record => record.message != null).Select(record => $"{record.message!.msg}\n")));
        m_records.AddRange(records);
        if (m_records.Count > 0)
            m_clock = m_records[0].time;
    }

    private void DrawCounter(DebugGui gui)
    {
        if (m_records.Count == 0)
            return;

        gui.BeginVertical(PanelWidth);
        gui.Label($"{m_next}/{m_records.Count}", s_style);
        gui.Label(ServerTimeModule.Instance.GetCurrServerDateTime().ToString("MM-dd-HH:mm:ss", CultureInfo.InvariantCulture), s_style);
        gui.EndVertical();
    }
}
