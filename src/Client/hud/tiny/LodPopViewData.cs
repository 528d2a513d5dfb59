/*
 * Makes one view for each config, at the same index, and passes the object's data to all of them.
 */
namespace Client;

/// <summary>The labels and icons of one map object.</summary>
public sealed class LodPopViewData(LodPopDataContent dataContent, LodPopViewConfig[] viewConfigs)
{
    public readonly LodPopViewConfig[] viewConfigs = viewConfigs;
    public readonly LodPopViewContent[] lstViewContent = Array.ConvertAll(viewConfigs, LodPopViewContent.Make);
    public LodPopDataContent dataContent = dataContent;

    /// <summary>Loads what may be seen, at whatever level, and gives back the rest.</summary>
    public void RefreshElementView()
    {
        var isSeen = dataContent.IsLodVisable();
        foreach (var view in lstViewContent)
        {
            // A view that is still loading falls between the cases: if wanted, LoadView returns at
            // once; if not, nothing happens, and a later refresh gives it back once it is loaded.
            var (isWanted, isLoaded) = (isSeen && view.CheckView(dataContent), view.loadType == PopLoadType.Done);
            if (isWanted && isLoaded)
                view.RefreshView(dataContent);
            else if (isWanted)
                view.LoadView(dataContent);
            else if (isLoaded)
                view.DisposeView();
        }
    }

    public void ForceRefreshElementView()
    {
        // Fills the loaded views without asking about level or fading, unlike RefreshView.
        foreach (var view in lstViewContent)
            view.ForceRefreshView(dataContent);
    }

    public void RepositionElementView()
    {
        // Views that are not loaded are called too, so RePosition has to cope with a missing
        // object.
        foreach (var view in lstViewContent)
            view.RePosition(dataContent.GetPosValue());
    }
}
