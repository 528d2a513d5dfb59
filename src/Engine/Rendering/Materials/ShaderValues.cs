/*
 * Keeps one entry for each name in a short list: a vector, or a reference to a texture or an
 * array. The setters all end in Set, which replaces the entry of that name or appends one; the
 * getters go through TryFind and fall back to a default. A texture's scale and offset are a
 * separate vector entry, under the name that its Tiling gives.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Values for shaders, by name: what materials, property blocks and the global values have in common.</summary>
public abstract class ShaderValues
{
    private static readonly Vector4 s_noTiling = new(1, 1, 0, 0);

    // A handful of entries, searched by reference: quicker than a dictionary, and cheap to copy and compare.
    private readonly List<Value> _values = [];

    private protected ShaderValues()
    {
    }

    public bool IsEmpty => _values.Count == 0;

    public void SetFloat(ShaderProperty name, float value) => Set(new Value(name, new Vector4(value, 0, 0, 0), null));

    /// <summary>
    /// Stored as a float, so whole numbers are exact only up to 16,777,216 either side of zero.
    /// </summary>
    public void SetInt(ShaderProperty name, int value) => SetFloat(name, value);

    public void SetVector(ShaderProperty name, Vector4 value) => Set(new Value(name, value, null));

    public void SetColor(ShaderProperty name, Color value) => SetVector(name, value.ToVector());

    /// <summary>
    /// Null still makes an entry, so the block is not empty and the null replaces a texture when
    /// merged into other values.
    /// </summary>
    public void SetTexture(ShaderProperty name, Texture? value) => Set(new Value(name, default, value));

    /// <summary>Sets an array of numbers; the values are copied.</summary>
    public void SetFloats(ShaderProperty name, ReadOnlySpan<float> values) => Set(new Value(name, default, values.ToArray()));

    /// <summary>Sets an array of vectors or colours; the values are copied.</summary>
    public void SetVectors(ShaderProperty name, ReadOnlySpan<Vector4> values) =>
        SetFloats(name, MemoryMarshal.Cast<Vector4, float>(values));

    /// <summary>
    /// Starts from the present tiling so that the offset survives: (2, 3) on an untouched texture
    /// stores (2, 3, 0, 0).
    /// </summary>
    public void SetTextureScale(ShaderProperty texture, Vector2 scale) =>
        SetVector(texture.Tiling, TilingOf(texture) with { X = scale.X, Y = scale.Y });

    public void SetTextureOffset(ShaderProperty texture, Vector2 offset) =>
        SetVector(texture.Tiling, TilingOf(texture) with { Z = offset.X, W = offset.Y });

    public float GetFloat(ShaderProperty name) => GetVector(name).X;

    public int GetInt(ShaderProperty name) => (int)GetFloat(name);

    /// <summary>
    /// The default is for absent names only; an entry that holds a texture or an array gives zero.
    /// </summary>
    public Vector4 GetVector(ShaderProperty name) => TryFind(name, out var value) ? value.Vector : DefaultOf(name);

    public Color GetColor(ShaderProperty name) => Color.FromVector(GetVector(name));

    public Texture? GetTexture(ShaderProperty name) => TryFind(name, out var value) ? value.Reference as Texture : null;

    public Vector2 GetTextureScale(ShaderProperty texture) => TilingOf(texture).AsVector2();

    public Vector2 GetTextureOffset(ShaderProperty texture) => new(TilingOf(texture).Z, TilingOf(texture).W);

    internal bool TryFind(ShaderProperty name, out Value value)
    {
        var index = IndexOf(name);
        value = index < 0 ? default : _values[index];
        return index >= 0;
    }

    /// <summary>
    /// Compares entry by entry in list order, so equal values that were first set in another order
    /// count as different. Arrays match only if they are the same object.
    /// </summary>
    internal bool HasSameValues(ShaderValues other) =>
        CollectionsMarshal.AsSpan(_values).SequenceEqual(CollectionsMarshal.AsSpan(other._values));

    private protected virtual Vector4 DefaultOf(ShaderProperty name) => default;

    private protected void ClearValues() => _values.Clear();

    private protected void MergeValues(ShaderValues source)
    {
        // Setting entries of the list that is being enumerated would throw, and there is nothing
        // to merge.
        if (source == this)
            return;

        foreach (var value in source._values)
            Set(value);
    }

    private Vector4 TilingOf(ShaderProperty texture) => TryFind(texture.Tiling, out var value) ? value.Vector : s_noTiling;

    private void Set(Value value)
    {
        var index = IndexOf(value.Name);
        if (index < 0)
            _values.Add(value);
        else
            _values[index] = value;
    }

    /// <summary>
    /// Comparing references is enough because ShaderProperty hands out one object for each text.
    /// Gives -1 if the name is absent.
    /// </summary>
    private int IndexOf(ShaderProperty name)
    {
        var values = CollectionsMarshal.AsSpan(_values);
        for (var i = 0; i < values.Length; i++)
        {
            if (values[i].Name == name)
                return i;
        }

        return -1;
    }

    /// <summary>Up to four numbers, or a texture, or an array of numbers that is never changed.</summary>
    internal readonly record struct Value(ShaderProperty Name, Vector4 Vector, object? Reference);
}
