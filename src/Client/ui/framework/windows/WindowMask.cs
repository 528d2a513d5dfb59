using Engine.UI;

namespace Client;

/// <summary>What lies behind a window and takes the taps beside it. It can outlast the window.</summary>
/// <param name="window">Whose it is.</param>
/// <param name="mask">Black, or nothing to see.</param>
internal sealed class WindowMask(UIInfo window, CanvasGroup mask)
{
    private readonly long m_firstFrame = Time.Frame;

    public SceneObject Object => mask.Object;

    /// <summary>How much it takes of the light when it has come up, from 0 to 1.</summary>
    public float Darkness { get; set; }

    /// <summary>How far it has come up, from 0 to 1.</summary>
    public float Share { get; set => field = Math.Clamp(value, 0, 1); }

    public UILayer Layer => window.info.layer;

    public bool HasWindow => window.maskObj == Object;

    /// <summary>It begins to come up in the frame after, or later, as its window's clip does.</summary>
    public bool IsNew => m_firstFrame == Time.Frame || window.gameView is { IsAwaitingPage: true };

    /// <summary>Its window is there to stay.</summary>
    public bool IsUp => HasWindow && window is { IsActive: true, IsClosing: false };

    public bool IsDarkening => IsUp && Darkness > 0 && Share < 1;

    /// <summary>Of so much light, it leaves this to what lies behind it.</summary>
    public float Dim(float light) => float.Lerp(light, Math.Min(light, 1 - Darkness), Share);

    /// <summary>Takes what the masks above it have left over of its darkness.</summary>
    /// <param name="light">What they let through.</param>
    /// <param name="rest">What is left with this one.</param>
    public void Show(float light, float rest)
    {
        (mask.Alpha, mask.BlocksRaycasts) = (1 - (rest / light), IsUp);
        Object.SetActive(rest < light || (IsUp && (Darkness == 0 || IsNew)));
    }
}
