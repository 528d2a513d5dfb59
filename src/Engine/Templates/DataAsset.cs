namespace Engine;

/// <summary>Settings kept in a template file whose root tag is the derived class. All who load one share it.</summary>
public abstract class DataAsset
{
    /// <summary>The name that it was loaded by.</summary>
    public string AssetName { get; internal set; } = "";
}
