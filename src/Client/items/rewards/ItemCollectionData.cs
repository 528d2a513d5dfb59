using Protomsg;

namespace Client;

/// <summary>What the window of received items is opened with.</summary>
public sealed class ItemCollectionData
{
    public ResourceSet? Reward;

    /// <summary>The text above the items.</summary>
    public int LanguageID;
}
