namespace Client;

/// <summary>One request for an object. Its requester deprecates it when the object is no longer wanted.</summary>
public interface IAssetInstance
{
    bool IsDeprecated { get; set; }
}

/// <inheritdoc/>
public sealed class AddressAssetInstance : IAssetInstance
{
    public bool IsDeprecated { get; set; }
}
