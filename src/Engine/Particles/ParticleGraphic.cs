using System.Buffers;

namespace Engine.UI;

/// <summary>Draws the particles of its object's emitter as a widget: in tree order, under masks and opacity groups.</summary>
public sealed class ParticleGraphic : Graphic, ITicked
{
    public ParticleGraphic() => RaycastTarget = false;

    public override Texture? MainTexture => Emitter?.Texture;

    public override Material? DefaultMaterial => Emitter?.SharedMaterial;

    private ParticleEmitter? Emitter => Get<ParticleEmitter>();

    void ITicked.Tick()
    {
        // The emitter may tick after this, so it is enough that it could have particles by then.
        if (Emitter is { IsPlaying: true } || Mesh.VertexCount > 0)
            SetMeshDirty();
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        Ticker.Effects.Add(this);
    }

    protected override void BuildMesh(GraphicMesh mesh)
    {
        if (Emitter is not { Count: > 0 } emitter)
            return;

        var buffer = ArrayPool<Vertex>.Shared.Rent(emitter.Count * 4);
        var vertices = buffer.AsSpan(0, emitter.Count * 4);
        emitter.WriteQuads(vertices, Vector3.UnitX, Vector3.UnitY);
        var toLocal = Object.WorldToLocal;
        foreach (ref var vertex in vertices)
        {
            vertex.Position = Vector3.Transform(vertex.Position, toLocal) with { Z = 0 };
            vertex.Color = (Color)vertex.Color * Color;
        }
        for (var first = 0; first < vertices.Length; first += 4)
            mesh.AddQuad(vertices[first..]);
        ArrayPool<Vertex>.Shared.Return(buffer);
    }
}
