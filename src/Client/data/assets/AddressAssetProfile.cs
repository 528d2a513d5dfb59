namespace Client;

/// <summary>The data asset "PreWarmUpAssets": the templates that are loaded, and the pools that are filled, at start-up.</summary>
public sealed class AddressAssetProfile : DataAsset
{
    public List<AssetWarmUpConfig> m_warmUpAssets = [];
}

/// <summary>One template of the warm-up and how many idle objects its pool gets.</summary>
[Serializable]
public sealed class AssetWarmUpConfig
{
    public string assetName = "";
    public int instanceNum;
    public bool showActiveFalse;
}
