namespace Engine;

/// <summary>One name loaded as one type, shared by all handles to it.</summary>
internal sealed class AssetEntry
{
    private readonly AssetLoad _load;
    private bool _isFinishing;

    public AssetEntry(Type type, string name)
    {
        Key = (type, name);
        try
        {
            _load = AssetKinds.Begin(type, name);
        }
        catch (Exception error)
        {
            _load = AssetLoad.OnMainThread(() => throw error);
        }
    }

    public (Type Type, string Name) Key { get; }

    public object? Asset { get; private set; }

    public Exception? Error { get; private set; }

    public bool IsDone => Asset != null || Error != null;

    public bool IsAtHand => _load.IsAtHand;

    public bool IsReady => _load.Work.IsCompleted;

    public int Handles { get; set; }

    /// <summary>Somebody has taken the asset without a handle, so nobody can tell when it is no longer used.</summary>
    public bool IsKept { get; set; }

    /// <summary>The completions that are still to come, in the order of their requests.</summary>
    public Action? Waiting { get; set; }

    /// <summary>Ends the load, waiting for the workers if it has to.</summary>
    public void Finish()
    {
        if (IsDone)
            return;
        if (_isFinishing)
            throw new InvalidOperationException($"\"{Key.Name}\" refers to itself.");

        _isFinishing = true;
        try
        {
            var asset = _load.Finish();
            Asset = Key.Type.IsInstanceOfType(asset)
                ? asset
                : throw new InvalidCastException($"\"{Key.Name}\" is a {asset.GetType().Name}, not a {Key.Type.Name}.");
        }
        catch (Exception error)
        {
            Error = error;
        }
    }
}
