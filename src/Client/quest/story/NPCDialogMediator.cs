using Engine.UI;

namespace Client;

/// <summary>Plays a conversation, a line for each tap, and tells its end with "OnNPCDiaglogEnd" however the window goes.</summary>
public sealed partial class NPCDialogMediator(SceneObject go) : WindowMediator<NPCDialogView>(go)
{
    private const float LeaveSeconds = 0.2f;
    private const float EmptySeconds = 1;

    /// <summary>So much smaller the speaker stands in front of a window, whose text and buttons he talks about.</summary>
    private const float SizeAtWindow = 0.8f;

    /// <summary>The bubble changes sides meanwhile.</summary>
    private const float TextDelaySeconds = 0.15f;

    /// <summary>By then a line can be read. A tap that comes sooner was not meant for it.</summary>
    private const float ReadableSeconds = 0.3f;

    private Queue<DialogLine> m_lines = [];
    private DialogLine? m_line;
    private int m_currentGroup;
    private string? m_leftModel, m_rightModel;

    /// <summary>The side on which somebody stands.</summary>
    private bool? m_isLeftShown;

    private Timer? m_leaving;

    /// <summary>Its end has still to be told.</summary>
    private bool m_isPlaying;

    private static GlobalFilmMediator Films => Global<GlobalFilmMediator>();

    private static bool IsAtWindow => CoreUtils.uiManager.LayerActiveViewCount(UILayer.WindowLayer) > 0;

    private UI_Pop_TalkTip_SubView Bubble => view.m_UI_Pop_TalkTip;

    public override void Update()
    {
        view.m_pl_left_Animator.Object.LocalScale = view.m_pl_right_Animator.Object.LocalScale =
            Vector3.One * (IsAtWindow ? SizeAtWindow : 1);
    }

    public override void WinClose() => EndLine();

    public override void OnRemove()
    {
        base.OnRemove();
        TellEnd();
    }

    protected override void Listen() => On(CmdConstant.ShowNPCDiaglog, Prepare);

    protected override void BindUIData()
    {
        IsOpenUpdate = true;
        view.m_btn_noTextButton_GameButton.SetMute();
        view.m_btn_noTextButton_GameButton.OnClick(() => Leave((DialogEvent)m_line!.Row.dialogEvent));
        Prepare(OpenData(0));
    }

    private static string State(bool isLeft, bool isOn) => $"{(isLeft ? "Left" : "Right")}_{(isOn ? "On" : "Off")}";

    /// <summary>Told of each line that is shown.</summary>
    static partial void Report(int lineId);

    private void Prepare(int group)
    {
        (m_currentGroup, m_isPlaying) = (group, true);
        m_leaving?.Cancel();
        EndLine();
        Notify(CmdConstant.HideGuideMask);
        var civilization = FindProxy<PlayerProxy>()?.Country ?? 0;
        var age = (int)(FindProxy<CityBuildingProxy>()?.GetAgeType() ?? 0);

        // A window is mirrored in Arabic, and the speaker moves with what he stands beside. The map is not.
        var isMirrored = LanguageUtils.IsArabic() && IsAtWindow;
        m_lines = new(Data.All<GuideDialogDefine>()
            .Where(row => row.group == group)
            .OrderBy(row => row.step)
            .Select(row => new DialogLine(row, civilization, age, isMirrored)));
        if (m_lines.Count > 0)
        {
            ProcessFilmDialog();
            return;
        }

        Log.Error($"NPC剧情对话{0}条");
        End(EmptySeconds);
    }

    /// <summary>Goes on to the next line, after the film that it waits for.</summary>
    private void ProcessFilmDialog()
    {
        if (!m_lines.TryDequeue(out var line))
        {
            End(LeaveSeconds);
            return;
        }

        switch ((DialogDelay)line.Row.delay)
        {
            case DialogDelay.Raid:
                DismissSpeaker();
                Films.InitFilm2(() => PlayDialog(line));
                break;
            case DialogDelay.VillageEmpty when Films.film2 != null:
                DismissSpeaker();
                Films.SetCitizenFilmCallback(() => PlayDialog(line));
                break;
            case DialogDelay.VillageEmpty:
                Log.Error("野蛮人动画为空?");
                Close();
                break;
            default:
                PlayDialog(line);
                break;
        }
    }

    private void PlayDialog(DialogLine line)
    {
        // A film can call back after the window has closed.
        if (view.isDestroyed)
            return;

        m_line = line;
        view.m_btn_noTextButton_GameButton.StandsFor = line;
        Report(line.Row.ID);
        After(TextDelaySeconds, () => Bubble.SetLanguageId(line.Row.l_dialogText));
        if (line.VoiceIn(LanguageUtils.GetLanguage()) is { Length: > 0 } voice)
            AudioManager.Instance.PlaySound(voice);

        ref var lastModel = ref line.IsLeft ? ref m_leftModel : ref m_rightModel;
        if (line.Model == lastModel)
        {
            PlaceSpeaker(line);
            return;
        }

        lastModel = line.Model;
        ClientUtils.LoadSkeleton(PortraitOf(line), line.Model, () => PlaceSpeaker(line));
    }

    private SkeletonGraphic PortraitOf(DialogLine line) =>
        line.IsLeft ? view.m_spine_hero_left_SkeletonGraphic : view.m_spine_hero_right_SkeletonGraphic;

    private void PlaceSpeaker(DialogLine line)
    {
        // The window has closed, or begun another conversation, while the portrait was loading.
        if (line != m_line)
            return;

        PortraitOf(line).Object.LocalScale = new Vector3(line.IsTurned ? -1 : 1, 1, 1);
        if (m_isLeftShown != line.IsLeft)
        {
            DismissSpeaker();
            m_isLeftShown = line.IsLeft;
            Play(line.IsLeft, isOn: true);
        }

        Bubble.m_img_nameleft_PolygonImage.SetVisible(line.IsLeft);
        Bubble.m_img_arrowSideL_PolygonImage.SetVisible(line.IsLeft);
        Bubble.m_img_nameright_PolygonImage.SetVisible(!line.IsLeft);
        Bubble.m_img_arrowSideR_PolygonImage.SetVisible(!line.IsLeft);
        (line.IsLeft ? Bubble.m_lbl_nameleft_LanguageText : Bubble.m_lbl_nameright_LanguageText).Set(line.NameText);

        After(ReadableSeconds, () => view.m_btn_noTextButton_GameButton.SetVisible(line == m_line));
    }

    private void Leave(DialogEvent follows)
    {
        EndLine();
        if (follows == DialogEvent.Citizen)
        {
            DismissSpeaker();
            Films.InitFilm1(ProcessFilmDialog);
            return;
        }

        // The next line waits for the village by itself.
        if (follows == DialogEvent.EndRaid)
            Films.QuitFilm2(null);
        ProcessFilmDialog();
    }

    private void DismissSpeaker()
    {
        if (m_isLeftShown is { } isLeft)
            Play(isLeft, isOn: false);
        m_isLeftShown = null;
    }

    private void Play(bool isLeft, bool isOn)
    {
        (isLeft ? view.m_pl_left_Animator : view.m_pl_right_Animator).Play(State(isLeft, isOn), normalizedTime: 0);
        Bubble.m_UI_Pop_TalkTip_Animator.Play(State(isLeft, isOn), normalizedTime: 0);
    }

    /// <summary>Until the next one can be read, the window only holds the touches back.</summary>
    private void EndLine()
    {
        m_line = null;
        view.m_btn_noTextButton_GameButton.SetVisible(false);
    }

    /// <summary>If another conversation follows at once, it goes on in this window, whose dark edge would else flicker.</summary>
    private void End(float seconds)
    {
        DismissSpeaker();
        m_leaving = After(seconds, () =>
        {
            TellEnd();
            if (!m_isPlaying && !view.isDestroyed)
                Close();
        });
    }

    private void TellEnd()
    {
        if (!m_isPlaying)
            return;

        m_isPlaying = false;
        Notify(CmdConstant.OnNPCDiaglogEnd, m_currentGroup);
    }
}
