using Engine.UI;

namespace Client;

/// <summary>The scene behind the hero screen's panels: the hero's figure before a landscape, drawn by a camera of its own.</summary>
internal sealed class CaptainStage(RawImage screen, UI_Item_CharVoice_SubView voice)
{
    private const string Idle = "idle", Reaction = "standby";
    private const float GreetingDelay = 0.5f;
    private const float BackdropWidth = 8, FadeSeconds = 0.25f;

    /// <summary>The skills' backdrop does not follow the camera, so it is larger than the view.</summary>
    private const float SkillBackdropSpare = 1.35f;

    /// <summary>In scene units. The backdrops are made for a view of this size, and grow with a larger one.</summary>
    private static readonly Vector2 s_view = new(14.4f, 8.1f);

    private readonly SceneObject m_3dNodeBg = screen.Object.Find("3D/Camera/Background")!;
    private SkeletonRenderer m_heroSkeleton = PartOf(screen, "Hero").Get<SkeletonRenderer>()!;

    /// <summary>The figure that waits for the next.</summary>
    private SkeletonRenderer? m_last;

    private HeroDefine? m_shown;
    private Timer? m_greeting, m_tapVoice;
    private (Vector2 Size, float Density) m_screen;

    public Camera Camera { get; } = screen.Object.Find("3D/Camera")!.Get<Camera>()!;

    public SceneObject SkillBackdrop { get; } = PartOf(screen, "img_skillbg");

    public float Alpha
    {
        set => m_heroSkeleton.Color = Color.White.WithAlpha(value);
    }

    public void Show(HeroDefine hero, bool speaks)
    {
        ChangeHeroBg(hero.heroScene);
        if (m_heroSkeleton.Object.Active && m_shown != null)
            KeepFigure();
        m_shown = hero;
        m_greeting?.Cancel();
        m_heroSkeleton.Object.SetActive(false);
        m_heroSkeleton.ExtraMaterials = [];
        var effects = EntriesOf(hero.attachEffects, '|').Select(entry => EntriesOf(entry, ':'))
            .ToDictionary(pair => pair[0], pair => pair[1]);
        ClientUtils.LoadSkeletonAndEffects(m_heroSkeleton, hero.heroModel, effects, () =>
        {
            if (m_heroSkeleton.Exists() && m_shown == hero)
                Present(hero, speaks);
        });
    }

    /// <param name="sprite">Null for the hero's own landscape.</param>
    public void ChangeHeroBg(string? sprite)
    {
        var next = m_3dNodeBg.Get<SpriteRenderer>()!;
        if (m_shown != null)
            LeavePicture(next);
        ClientUtils.LoadSprite(next, sprite ?? m_shown?.heroScene);
    }

    /// <summary>Answers a tap, but not before the last answer is over.</summary>
    public void React(HeroDefine hero)
    {
        if (m_heroSkeleton.Skeleton is not { } figure)
            return;

        if (figure.Data.FindAnimation(Reaction) is { } reaction)
        {
            if (figure.Current == reaction && !figure.IsComplete)
                return;
            figure.Play(Reaction, loop: false, () => figure.Play(Idle, loop: true));
        }
        else if (figure.Data.FindAnimation(Idle) is { } idle && m_tapVoice is not { IsDone: false })
        {
            m_tapVoice = Timer.Start(idle.Duration, null, owner: screen);
        }
        else
        {
            return;
        }

        m_greeting?.Cancel();
        voice.PlayVoice(hero, showsText: true, waitsForLast: false);
    }

    /// <summary>Keeps the figure at the scale of the panels, and the backdrops over the whole screen.</summary>
    public void FitToScreen()
    {
        if (m_screen == (Screen.Size, Screen.Density))
            return;

        m_screen = (Screen.Size, Screen.Density);
        var size = screen.RectTransform.Size / Sprite.PixelsPerUnit;
        Camera.OrthographicSize = size.Y / 2;
        var growth = Math.Max(size.X / s_view.X, size.Y / s_view.Y);
        m_3dNodeBg.LocalScale = new Vector3(growth * s_view.X / BackdropWidth);
        SkillBackdrop.LocalScale = m_3dNodeBg.LocalScale * SkillBackdropSpare;
        screen.Get<UIRenderTexture>()!.Init();
    }

    /// <summary>What stands aside stands on the other side in Arabic, as the panels do.</summary>
    private static SceneObject PartOf(RawImage screen, string name)
    {
        var part = screen.Object.Find($"3D/{name}")!;
        if (LanguageUtils.IsArabic())
            part.LocalPosition *= new Vector3(-1, 1, 1);
        return part;
    }

    /// <summary>The last landscape fades over the next.</summary>
    private static void LeavePicture(SpriteRenderer backdrop)
    {
        var last = backdrop.Object.Copy(backdrop.Object.Parent).Get<SpriteRenderer>()!;
        last.SortingOrder++;
        Tween.Number(1, 0, FadeSeconds, alpha => last.Color = Color.White.WithAlpha(alpha), last).OnComplete(last.Object.Destroy);
    }

    private static string[] EntriesOf(string list, char separator) => list.Split(separator, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The last figure stays where it is on the screen until the next is there, which comes in with the camera.</summary>
    private void KeepFigure()
    {
        m_last = m_heroSkeleton;
        m_heroSkeleton = m_last.Object.Copy(m_last.Object.Parent).Get<SkeletonRenderer>()!;
        m_last.Object.SetParent(Camera.Object, keepWorld: true);
    }

    private void LeaveFigure()
    {
        if (m_last is not { } last)
            return;

        m_last = null;
        Tween.Number(last.Color.A, 0, FadeSeconds, alpha => last.Color = Color.White.WithAlpha(alpha), last).OnComplete(last.Object.Destroy);
    }

    private void Present(HeroDefine hero, bool speaks)
    {
        LeaveFigure();
        m_heroSkeleton.Object.SetActive(true);
        m_heroSkeleton.Skeleton?.Play(Idle, loop: true);
        if (speaks)
            m_greeting = Timer.Start(GreetingDelay, () => voice.PlayVoice(hero, showsText: false, waitsForLast: false), owner: screen);
        ClientUtils.PreLoadRes<Material>(screen.Object, EntriesOf(hero.extraMaterials, ','), materials =>
        {
            if (m_shown == hero)
                m_heroSkeleton.ExtraMaterials = [.. materials.Values];
        });
    }
}
