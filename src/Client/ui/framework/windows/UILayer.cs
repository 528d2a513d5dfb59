namespace Client;

/// <summary>The layers of the UI root from the back to the front, each a child of "Container" with the same name.</summary>
public enum UILayer
{
    HUDLayer,
    FullViewLayer,
    FullViewMenuLayer,
    ChatLayer,
    StoryLayer,
    WindowLayer,
    WindowMenuLayer,
    WindowPopLayer,
    GuideLayer,
    TipLayer,
    SystemOpenLayer,
    LoadingLayer,
    BrowserLayer,
}
