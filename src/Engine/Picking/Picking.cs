namespace Engine;

/// <summary>Casts rays against the running box colliders, as they stand at the call.</summary>
public static class Picking
{
    private static readonly Comparison<RayHit> s_nearestFirst = (a, b) =>
        a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : CompareInScene(a.Collider, b.Collider);

    internal static HashSet<BoxCollider> Colliders { get; } = [];

    /// <summary>All hits on the layers of a mask, nearest first and ties in scene order, in a list: a new one unless it is given.</summary>
    public static List<RayHit> RaycastAll(Ray ray, int layerMask = Layers.Everything, List<RayHit>? hits = null)
    {
        hits ??= [];
        hits.Clear();
        ray = ray with { Direction = ray.Direction.Normalized() };
        foreach (var collider in Colliders)
        {
            if ((layerMask >> collider.Object.Layer & 1) != 0 && collider.IsHitBy(ray, out var distance))
                hits.Add(new RayHit(collider, ray.GetPoint(distance), distance));
        }

        SettleNearTies(hits);
        return hits;
    }

    /// <summary>Sorts the hits. Flat boxes in one plane differ by rounding alone, which must not decide between them.</summary>
    private static void SettleNearTies(List<RayHit> hits)
    {
        hits.Sort(s_nearestFirst);
        for (var i = 1; i < hits.Count; i++)
        {
            if (hits[i].Distance - hits[i - 1].Distance <= hits[i].Distance * 2e-6f)
                hits[i] = hits[i] with { Distance = hits[i - 1].Distance };
        }

        hits.Sort(s_nearestFirst);
    }

    private static int CompareInScene(BoxCollider first, BoxCollider second)
    {
        if (first.Object == second.Object)
            return IndexOnObject(first) - IndexOnObject(second);

        var (a, b) = (first.Object, second.Object);
        var (depthA, depthB) = (DepthOf(a), DepthOf(b));
        for (var depth = depthA; depth > depthB; depth--)
            a = a.Parent!;
        for (var depth = depthB; depth > depthA; depth--)
            b = b.Parent!;
        if (a == b)
            return depthA - depthB;

        while (a.Parent != b.Parent)
            (a, b) = (a.Parent!, b.Parent!);
        return a.SiblingIndex - b.SiblingIndex;
    }

    private static int IndexOnObject(Component component) => component.Object.Components.IndexOf(component);

    private static int DepthOf(SceneObject node) => node.Parent == null ? 0 : 1 + DepthOf(node.Parent);
}
