using System.Text.Json;

namespace Client;

/// <summary>
/// The guide's three films, which play on the client alone: a citizen runs, a village is raided, and two fights on the map. Conversations
/// start the first two; the guide's steps lead through the third.
/// </summary>
public sealed class GlobalFilmMediator() : GameMediator(NameMediator)
{
    public const string NameMediator = "GMGlobalMediator";

    private const string Film1File = "Film1.txt";

    private static readonly JsonSerializerOptions s_json = new() { IncludeFields = true };

    public GuideFilm1? film1 { get; private set; }

    public GuideFilm2? film2 { get; private set; }

    public GuideFilm3? film3 { get; private set; }

    private static string Film1Path => Path.Combine(AppFolders.Content, Film1File);

    public static Vector2 FloatToV2(float[]? numbers) => FilmPoints.Flat(numbers);

    public static Vector3 FloatToV3(float[]? numbers) => FilmPoints.Solid(numbers);

    public static Vector2[] FloatToV2Array(float[][] points) => Array.ConvertAll(points, FilmPoints.Flat);

    public override void Update() => film2?.OnUpdate();

    public override void OnRemove()
    {
        base.OnRemove();
        film3?.ClearData();
        film2?.OnQuit();
    }

    /// <param name="quitCallback">The conversation goes on.</param>
    public void InitFilm1(Action? quitCallback)
    {
        film1 = new GuideFilm1(ReadFilm1Data()) { quitCallback = quitCallback };
        film1.GuideFilm();
    }

    /// <param name="playDialog">The next line is due.</param>
    public void InitFilm2(Action? playDialog)
    {
        film2?.OnQuit();
        film2 = new GuideFilm2(new GuideFilm2Data());
        film2.GuideFilm(playDialog);
    }

    /// <summary>The barbarians leave. The village stays until the player is back in the city.</summary>
    public void QuitFilm2(Action? citizensLeft)
    {
        if (film2 == null)
            return;

        film2.m_leftSignal = film2.m_quitSignal = true;
        AudioManager.Instance.PlaySound(AudioEvent.MusicPvpEnd);
        if (!film2.isCizizenLeft)
            film2.citizenLeftCallback = citizensLeft;
    }

    /// <summary>Calls back at once if the village is empty already.</summary>
    public void SetCitizenFilmCallback(Action? citizensLeft)
    {
        if (film2 is { isCizizenLeft: true })
            citizensLeft?.Invoke();
        else
            film2?.citizenLeftCallback = citizensLeft;
    }

    protected override void InitData() => IsOpenUpdate = true;

    protected override void Listen()
    {
        On(CmdConstant.GuideFindMonster, FindFirstMonster);
        On(CmdConstant.GuideFirstMarch, () =>
        {
            film3?.PlayFirstFight(TellOfFightEnd);
            film3?.PlaySecondChase();
        });
        On(CmdConstant.GuideSecondSearchMonster,
            () => film3?.MoveCameraToSecondBarbarian(_ => TellOfMonster(GuideFilm3.SecondBarbarianID)));
        On(CmdConstant.GuideSecondMarch, () => film3?.PlayJoinFinalFight(TellOfFightEnd));
        On(CmdConstant.GuideArmyReturn, () => film3?.ReturnToCity());
        On(CmdConstant.EnterCity, LeaveVillage);
        On(CmdConstant.NetWorkReconnecting, () =>
        {
            if (film3 != null)
                Log.Info("网络重连，移除野蛮人");
        });
    }

    private static void TellOfFightEnd() => Notify(CmdConstant.MonsterFightEnd);

    private static void TellOfMonster(long id) => Notify(CmdConstant.GuideFoundMonster, id);

    private static GuideFilm1Data ReadFilm1Data()
    {
        try
        {
            Log.Info($"film:{Film1Path}");
            if (File.Exists(Film1Path))
                return JsonSerializer.Deserialize<GuideFilm1Data>(File.ReadAllText(Film1Path), s_json) ?? new GuideFilm1Data();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error("film1的配表读取失败");
        }

        return new GuideFilm1Data();
    }

    /// <summary>An earlier film's pending steps must not reach into the new one.</summary>
    private void FindFirstMonster()
    {
        film3?.ClearData();
        film3 = new GuideFilm3();
        film3.CreateFirstBarbarian();
        film3.MoveCameraToFirstBarbarian(_ => TellOfMonster(GuideFilm3.FirstBarbarianID));
    }

    private void LeaveVillage()
    {
        if (film2 is not { m_quitSignal: true })
            return;

        film2.OnQuit();
        film2 = null;
    }
}
