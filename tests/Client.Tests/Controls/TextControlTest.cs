using Engine.UI;

namespace Client.Tests;

/// <summary>A running client with a canvas, and an emoji table that holds only what a test registers.</summary>
public abstract class TextControlTest : ClientTest
{
    protected const string Grin = "\U0001F600";

    protected TextControlTest()
    {
        Boot();
        LinkImageText.AddEmoji(Grin, GrinSprite);
        Root = Canvas.CreateOnScreen("Canvas").Object;
    }

    protected Sprite GrinSprite { get; } = new(Texture.White);

    protected SceneObject Root { get; }

    /// <summary>Adds a widget in the middle of the screen. At the default font size it is five ideographs wide.</summary>
    protected T Add<T>(T widget, SceneObject? parent = null) where T : UIComponent
    {
        new SceneObject(typeof(T).Name, parent ?? Root) { Layer = Layers.UI }.Add(widget).RectTransform.Size = new Vector2(100, 100);
        return widget;
    }

    protected static Image[] ImagesOf(Component label) => [.. label.Object.GetAllInChildren<Image>().Where(image => image.IsRunning)];
}
