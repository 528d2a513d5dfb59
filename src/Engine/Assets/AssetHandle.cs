namespace Engine;

/// <summary>One request for an asset. The asset stays loaded until every handle to it has been released.</summary>
public sealed class AssetHandle<T> where T : class
{
    private readonly AssetEntry _entry;

    internal AssetHandle(AssetEntry entry)
    {
        _entry = entry;
        entry.Handles++;
    }

    public string Name => _entry.Key.Name;

    /// <summary>The completion has come, with a result or an error.</summary>
    public bool IsDone { get; internal set; }

    public bool IsReleased { get; private set; }

    public T? Result => IsDone && !IsReleased ? (T?)_entry.Asset : null;

    public Exception? Error => IsDone ? _entry.Error : null;

    /// <summary>Gives the asset back; a completion that has not come yet is cancelled. Harmless when repeated.</summary>
    public void Release()
    {
        if (IsReleased)
            return;

        IsReleased = true;
        _entry.Handles--;
        Assets.ForgetIfUnused(_entry);
    }
}
