namespace Client;

/// <summary>A preset that many windows share: where they go, and what opening and closing do.</summary>
public sealed class UIViewInfo(UIViewType viewType, UILayer layer, UIAddMode addMode, UICloseMode closeMode)
{
    public readonly UIViewType viewType = viewType;

    /// <summary>Changes only for a linked window that follows its parent.</summary>
    public UILayer layer = layer;

    public readonly UIAddMode addMode = addMode;
    public readonly UICloseMode closeMode = closeMode;
}

public enum UIViewType
{
    hud,
    FullView,
    Window,
    Fix,
}

public enum UIAddMode
{
    /// <summary>Takes the place of the window last added to the layer.</summary>
    Replace,

    /// <summary>Goes on the window stack.</summary>
    Stack,

    /// <summary>Neither.</summary>
    Link,
}

/// <summary>The first two destroy the window, Hide keeps it unless the close is forced, the last two leave it as it is.</summary>
public enum UICloseMode
{
    PopAll,
    PopWin,
    Hide,
    Move,
    Recycle,
}
