namespace Engine;

/// <summary>A ribbon along the way that its object has just gone, turned to the camera. Lengths are in the object's own units.</summary>
public sealed class Trail : Renderer, ITicked
{
    // Oldest first; the last one moves with the object until it is far enough from the one before.
    private readonly List<(Vector3 Position, double Time)> _points = [];

    /// <summary>Stretched along the ribbon, its right side at the object. Without one the ribbon has soft edges.</summary>
    public Sprite? Sprite { get; set; }

    public bool Additive { get; set; }

    /// <summary>Seconds for which a piece of the way stays.</summary>
    public float Lifetime { get; set; } = 0.5f;

    public float Width { get; set; } = 1;

    /// <summary>The length of the straight pieces.</summary>
    public float MinDistance { get; set; } = 0.1f;

    public Color Color { get; set; } = Color.White;

    public Curve? WidthOverLife { get; set; }

    public Gradient? ColorOverLife { get; set; }

    /// <summary>While false the ribbon does not grow.</summary>
    public bool Emitting { get; set; } = true;

    public int PointCount => _points.Count;

    protected override Material DefaultMaterial => Additive ? Material.Additive : Material.Default;

    private float Scale => Vector3.TransformNormal(Vector3.UnitX, Object.LocalToWorld).Length();

    /// <summary>Forgets the way so far, as after a jump.</summary>
    public void Clear() => _points.Clear();

    void ITicked.Tick()
    {
        // A piece goes when its younger end has expired; until then its older end is drawn where the life runs out.
        while (_points.Count > 1 && ShareOfLife(1) >= 1)
            _points.RemoveAt(0);
        if (!Emitting)
            return;

        var head = (Object.Position, Time.Now);
        if (_points.Count == 0 || (_points.Count == 1 && _points[0].Position != head.Position))
            _points.Add(head);
        else if (_points.Count == 1)
            _points[0] = head;
        else if (_points[^1].Position != head.Position)
            MoveHead(head);
    }

    protected internal override void Submit(DrawList list)
    {
        if (_points.Count < 2)
            return;

        var quads = list.AddQuads(StateFor((Sprite ?? SoftDot.Sprite).Texture), _points.Count - 1);
        var (view, width) = (list.Camera.Object.Forward, Width * Scale);
        var older = EdgeAt(0, view, width);
        for (var i = 1; i < _points.Count; i++, quads = quads[4..])
        {
            var younger = EdgeAt(i, view, width);
            (quads[0], quads[1], quads[2], quads[3]) = (older.Low, older.High, younger.High, younger.Low);
            older = younger;
        }
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Ticker.Effects.Add(this);
        Clear();
    }

    private void MoveHead((Vector3 Position, double Time) head)
    {
        if (Vector3.Distance(_points[^2].Position, _points[^1].Position) >= MinDistance * Scale)
            _points.Add(head);
        else
            _points[^1] = head;
    }

    private float ShareOfLife(int index) => (float)(Time.Now - _points[index].Time) / MathF.Max(Lifetime, 1e-3f);

    private (Vertex Low, Vertex High) EdgeAt(int index, Vector3 view, float width)
    {
        var position = _points[index].Position;
        var next = _points[Math.Min(index + 1, _points.Count - 1)].Position;
        var share = ShareOfLife(index);
        if (share > 1 && index == 0)
            position = Vector3.Lerp(position, next, Mathf.InverseLerp(share, ShareOfLife(1), 1));
        share = MathF.Min(share, 1);

        var heading = next - _points[Math.Max(index - 1, 0)].Position;
        var side = Vector3.Cross(view, heading.Normalized()).Normalized() * (width * (WidthOverLife?.Evaluate(share) ?? 1) / 2);
        Color32 color = Color * (ColorOverLife?.Evaluate(share) ?? Color.White);
        var picture = Sprite ?? SoftDot.Sprite;
        var u = float.Lerp(picture.UvMax.X, picture.UvMin.X, Sprite is null ? 0.5f : share);
        return (
            new Vertex(position - side, color, new Vector2(u, picture.UvMin.Y)),
            new Vertex(position + side, color, new Vector2(u, picture.UvMax.Y)));
    }
}
