namespace Engine.UI;

/// <summary>Finds the graphics under a screen point. It walks the live tree, so every change counts at once.</summary>
public static class UIRaycast
{
    /// <summary>Fills the list with all hits, top-most first.</summary>
    public static void All(Vector2 screenPoint, List<UIHit> hits)
    {
        using var lease = PooledList.Rent(out List<Candidate> candidates);
        foreach (var canvas in Canvas.All)
        {
            if (canvas.Camera is { IsRunning: true } camera && canvas.IsRoot)
                new Probe(camera, screenPoint, camera.ScreenPointToRay(screenPoint), candidates).Visit(canvas.Object, canvas);
        }
        candidates.Sort(static (a, b) => b.Place.CompareTo(a.Place));
        hits.Clear();
        foreach (var candidate in candidates)
            hits.Add(candidate.Hit);
    }

    public static UIHit Top(Vector2 screenPoint)
    {
        using var lease = PooledList.Rent(out List<UIHit> hits);
        All(screenPoint, hits);
        return hits.Count > 0 ? hits[0] : default;
    }

    /// <summary>A hit with its place in the drawing order.</summary>
    private readonly record struct Candidate(UIHit Hit, (float Camera, long Canvas, int Tree) Place);

    private readonly struct Probe(Camera camera, Vector2 screenPoint, Ray ray, List<Candidate> candidates)
    {
        public void Visit(SceneObject node, Canvas canvas)
        {
            Graphic? graphic = null;
            foreach (var component in node.Components)
            {
                switch (component)
                {
                    case Graphic { Enabled: true, RaycastTarget: true } found:
                        graphic = found;
                        break;
                    case Canvas { Enabled: false } or CanvasGroup { Enabled: true, BlocksRaycasts: false }:
                        return;
                    case Canvas { OverrideSorting: true } nested:
                        canvas = nested;
                        break;
                }
            }
            if (graphic != null && Covers(graphic.RectTransform) && PassesFilters(node, canvas))
                candidates.Add(new Candidate(new UIHit(node, camera), (camera.Order, canvas.HitRank, candidates.Count)));
            foreach (var child in node.ChildSpan)
            {
                if (child.Active)
                    Visit(child, canvas);
            }
        }

        private bool Covers(RectTransform rect)
        {
            var point = Vector2.Zero;
            return rect.Intersect(ray, ref point) && rect.Rect.Contains(point);
        }

        /// <summary>Filters end at the graphic's canvas, as clips and masks do in drawing.</summary>
        private bool PassesFilters(SceneObject node, Canvas canvas)
        {
            foreach (var component in node.Components)
            {
                if (component.Enabled && component is IHitFilter filter && !filter.AcceptsHit(screenPoint, camera))
                    return false;
            }
            return node == canvas.Object || PassesFilters(node.Parent!, canvas);
        }
    }
}
