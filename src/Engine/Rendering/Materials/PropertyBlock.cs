namespace Engine;

/// <summary>
/// Values that one renderer lays over its material, without a copy of that. Renderers with equal blocks still share a draw.
/// </summary>
public sealed class PropertyBlock : ShaderValues
{
    public void Clear() => ClearValues();

    /// <summary>Adds the values of another block, which win over those of the same name here.</summary>
    public void Merge(PropertyBlock source) => MergeValues(source);

    /// <summary>Replaces all values by those of another block, or by none.</summary>
    public void CopyFrom(PropertyBlock? source)
    {
        if (source == this)
            return;

        Clear();
        if (source != null)
            Merge(source);
    }
}
