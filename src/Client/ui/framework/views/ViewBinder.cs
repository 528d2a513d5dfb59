using Engine.UI;

namespace Client;

/// <summary>Ties the root object of a window or row to its view: passes on the moments of its life, plays its sounds and clips.</summary>
public partial class ViewBinder : BehaviourBinder
{
    public string SoundOpenView = "";
    public string SoundCloseView = "";
    public Action? openAniEndCallback;
    public Action? onWinCloseCallback;
    public Action? onWinFocusCallback;
    public Action? onPrewarmCallback;

    /// <summary>True if the window has used the back key.</summary>
    public Func<bool>? onMenuBackCallback;

    public Action? closeAniStartCallback;

    /// <summary>Whether a menu or an offer is open in the window that a tap elsewhere takes away.</summary>
    public Func<bool>? HasMenu;

    /// <summary>The window covers the world, which need not be drawn behind it.</summary>
    public bool IsFullScreen;

    /// <summary>So long a window waits for its first page.</summary>
    private const float OpeningPatience = 0.15f;

    private Action? m_onCloseAnimatorCallback;
    private Timer? m_animationTimer;

    public bool IsAniCloseing { get; private set; }

    /// <summary>The same clip plays, but the window is only put out of sight for another.</summary>
    public bool IsHiding => m_animationTimer != null && !IsAniCloseing;

    /// <summary>Its opening clip is still playing, and what lies behind it shows through.</summary>
    public bool IsOpening => Get<Animator>()?.CurrentState is { Name: "Open" };

    /// <summary>Its opening clip is held until its first page is there.</summary>
    public bool IsAwaitingPage => IsOpening && Get<Animator>()!.Speed == 0;

    public bool HasSortingOrder { get; private set; }

    public int SortingOrder { get; private set; }

    public UILayer SortingLayer { get; private set; }

    /// <summary>The view attached with <see cref="SceneObjectExtension.AddHotFixViewComponent"/>; never a window's.</summary>
    [NotCopied]
    public GameView? View { get; set; }

    /// <summary>Makes a window's object for its view. If the view is destroyed before that arrives, the action never runs.</summary>
    public static void Create(string assetName, GameView view, Action? cbAction) =>
        CoreUtils.assetService.InstantiateSlowly(assetName, go =>
        {
            if (view.isDestroyed)
            {
                CoreUtils.assetService.Destroy(go);
                return;
            }

            view.vb = Create(go);
            view.gameObject = go;
            cbAction?.Invoke();
        });

    /// <summary>The object's binder, added if need be, and enabled.</summary>
    public static ViewBinder Create(SceneObject go)
    {
        var binder = go.GetOrAdd<ViewBinder>();
        binder.Enabled = true;
        return binder;
    }

    public static bool IsSelectTroopHud(string name) => name.Split('_') is [_, _, _, "SelectTroop", _, ..];

    public void OnWinFocus()
    {
        onWinFocusCallback?.Invoke();
        PlayOpenAudio(false);
    }

    public void OnWinClose()
    {
        onWinCloseCallback?.Invoke();
        PlayCloseAudio(false);
    }

    /// <summary>For a window whose first page comes after it: its opening clip begins when that is there, or at last without it.</summary>
    public void AwaitPage()
    {
        Get<Animator>()?.Speed = 0;
        Timer.Start(OpeningPatience, OnPageShown, realTime: true, owner: this);
    }

    public void OnPageShown() => Get<Animator>()?.Speed = 1;

    /// <summary>Called by an event of the opening clip.</summary>
    public void OnWinPrewarm() => onPrewarmCallback?.Invoke();

    /// <summary>Called by an event at the end of the opening clip.</summary>
    public void RunDefaultAni() => openAniEndCallback?.Invoke();

    public bool OnMenuBack() => onMenuBackCallback?.Invoke() ?? false;

    public void PlayOpenAudio(bool isHud) => PlayAudio(SoundOpenView, isHud);

    /// <summary>The object is about to go, and its sounds would go with it.</summary>
    public void PlayCloseAudio(bool isHud) => PlayAudio(SoundCloseView, isHud);

    /// <summary>
    /// Plays the first clip with "Close" or "Off" in its name and calls back after it; at once without one. While it plays, further
    /// calls are dropped.
    /// </summary>
    public void PlayCloseAnimation(Action? callback)
    {
        if (IsAniCloseing)
            return;

        IsAniCloseing = PlayHiding(callback);
        if (IsAniCloseing)
            closeAniStartCallback?.Invoke();
    }

    /// <summary>Plays the same clip for a window that stays loaded. One that is on its way out already goes on from where it is.</summary>
    /// <returns>Whether there is a clip; without one the callback has run.</returns>
    public bool PlayHiding(Action? callback)
    {
        var animator = Get<Animator>();
        if (animator?.Clips?.Clips.FirstOrDefault(IsCloseClip) is not { } clip)
        {
            callback?.Invoke();
            return false;
        }

        m_onCloseAnimatorCallback = callback;
        if (m_animationTimer != null)
            return true;

        // What leaves before it has come fully does not flash up first.
        animator.Play(clip.Name, normalizedTime: MathF.Sqrt(1 - (Get<CanvasGroup>()?.Alpha ?? 1)));
        animator.Speed = 1;
        m_animationTimer = Timer.Start(clip.Length, CloseAnimatorCallback, owner: this);
        return true;
    }

    /// <summary>For what is destroyed at once and yet goes as a window does: its picture plays the closing clip, and takes no taps.</summary>
    public void LeavePicture()
    {
        if (CoreUtils.IsClearCore || !Object.ActiveInHierarchy)
            return;

        var picture = new SceneObject($"Picture of {Object.Name}", Object.Parent) { Layer = Object.Layer, SiblingIndex = Object.SiblingIndex };
        picture.Add<RectTransform>().Stretch();
        picture.Add(new CanvasGroup { Alpha = Get<CanvasGroup>()?.Alpha ?? 1, BlocksRaycasts = false });
        picture.Add(new Animator { Clips = Get<Animator>()?.Clips });
        foreach (var part in Object.Children)
            part.SetParent(picture);

        // What a countdown does at its end is meant for this window, and the next one can stand there by then.
        picture.GetAllInChildren<CountdownLabel>(includeInactive: true).ForEach(countdown => countdown.Stop());
        picture.Add<ViewBinder>().PlayHiding(picture.Destroy);
    }

    public void CloseAnimatorCallback()
    {
        var callback = m_onCloseAnimatorCallback;
        CancelCloseAnimation();
        callback?.Invoke();
    }

    /// <summary>Forgets a running close without calling back.</summary>
    public void CancelCloseAnimation()
    {
        m_animationTimer?.Cancel();
        m_animationTimer = null;
        m_onCloseAnimatorCallback = null;
        IsAniCloseing = false;
    }

    public void SetSortingArg(UILayer layer, bool hasSortingOrder, int sortingOrder) =>
        (SortingLayer, HasSortingOrder, SortingOrder) = (layer, hasSortingOrder, sortingOrder);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        View = null;
        CancelCloseAnimation();
    }

    private static bool IsCloseClip(Clip clip) => clip.Name.Contains("Close") || clip.Name.Contains("Off");

    private void PlayAudio(string eventName, bool isHud)
    {
        if (!string.IsNullOrEmpty(eventName) && (!isHud || IsSelectTroopHud(Object.Name)))
            ControlSounds.Play(eventName);
    }
}
