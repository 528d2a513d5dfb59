using Engine.UI;

namespace Client;

// Small chores on scene objects. Positions, scales, angles and paths are properties of the objects themselves.
public static partial class Common
{
    public static void SetComponentPos(Component comp, Vector3 pos) => comp.Object.Position = pos;

    public static Vector3 GetComponentPos(Component comp) => comp.Object.Position;

    /// <summary>The object itself or its nearest ancestor of that name.</summary>
    public static SceneObject? FindInParent(SceneObject? trans, string name) =>
        trans == null || trans.Name == name ? trans : FindInParent(trans.Parent, name);

    public static SceneObject[] GetChildrenByNamePrefix(SceneObject gameObj, string namePrefix) =>
        Array.FindAll(gameObj.ChildSpan.ToArray(), child => child.Name.StartsWith(namePrefix, StringComparison.Ordinal));

    /// <summary>The first direct child of that name, which may hold slashes.</summary>
    public static SceneObject? GetChildrenByName(SceneObject gameObj, string name)
    {
        foreach (var child in gameObj.ChildSpan)
        {
            if (child.Name == name)
                return child;
        }

        return null;
    }

    /// <summary>Hands the children to the asset service, which takes pooled ones back.</summary>
    public static void DestroyAllChildObj(SceneObject? obj)
    {
        if (obj.IsMissing())
            return;

        foreach (var child in obj.Children)
            CoreUtils.assetService.Destroy(child);
    }

    /// <summary>The centre of the object's box collider; zero without one.</summary>
    public static Vector3 GetColliderWorldPos(SceneObject gameObj) =>
        gameObj.Get<BoxCollider>() is { } collider ? gameObj.TransformPoint(collider.Center) : Vector3.Zero;

    /// <summary>Shifts the rectangles of all children sideways.</summary>
    public static void AdaptPos(SceneObject? obj, float v)
    {
        if (obj.IsMissing())
            return;

        foreach (var child in obj.ChildSpan)
            child.Rect()?.AnchoredPosition += new Vector2(v, 0);
    }

    public static void GetRectSizeDelta(RectTransform trans, ref float x, ref float y) => (x, y) = (trans.SizeDelta.X, trans.SizeDelta.Y);

    public static void SetRendererColor(Renderer renderer, string propertyName, Color color) =>
        renderer.Material.SetColor(propertyName, color);

    public static string GetAppVer() => VersionUtil.AppVersion;
}
