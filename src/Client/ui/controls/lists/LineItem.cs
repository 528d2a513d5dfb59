namespace Client;

/// <summary>What an item of a list and a page of a page view share. It has an object only while it is in view.</summary>
public abstract class LineItem
{
    /// <summary>Null while the item is out of view; it is set in every callback that fills or empties the item.</summary>
    public SceneObject go = null!;

    public string tag = "";
    public string prefabName = "";
    public int index;
    public float startPos;
    public float endPos;

    /// <summary>True when the object has been used before.</summary>
    public bool isInit;

    internal float Length => MathF.Abs(endPos - startPos);

    public bool HasGameObject() => go.Exists();

    public bool ExportItem() => HasGameObject();
}
