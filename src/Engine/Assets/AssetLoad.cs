namespace Engine;

/// <summary>A load under way: what workers do for it, and the step on the main thread that then gives the asset or throws.</summary>
public sealed record AssetLoad(Task Work, Func<object> Finish)
{
    /// <summary>Nothing is left to be loaded, and the asset need not wait for the next frame.</summary>
    public bool IsAtHand { get; init; }

    public static AssetLoad OnMainThread(Func<object> load) => new(Task.CompletedTask, load);
}
