namespace Engine;

/// <summary>Layout and mesh rebuild, which the loop repeats with the before-draw hooks until nothing is dirty.</summary>
public interface IRebuilder
{
    bool IsDirty { get; }

    void Rebuild();
}
