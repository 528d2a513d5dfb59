namespace Client;

/// <summary>One label or icon of a map object: its object comes from a pool or is loaded, and goes back to the pool.</summary>
public abstract class LodPopViewContent
{
    public PopLoadType loadType;
    public LodPopViewConfig config = null!;

    /// <summary>Only while it is loaded.</summary>
    public SceneObject? obj;
    public bool gotStaticPos;

    /// <summary>It has faded because something that matters more needs its room.</summary>
    public bool GivesWay { get; private set; }

    private string m_loadedAs = "";

    public static LodPopViewContent Make(LodPopViewConfig config)
    {
        var view = config.Create();
        view.config = config;
        return view;
    }

    public void LoadView(LodPopDataContent data)
    {
        if (loadType == PopLoadType.Loading)
            return;

        (loadType, m_loadedAs) = (PopLoadType.Loading, GetAssetName(data));
        if (Proxy<TinyHudProxy>().TryGetViewObject(m_loadedAs, out var pooled))
            Take(pooled, data);
        else
            Instantiate(data);
    }

    public virtual void DisposeView()
    {
        if (obj.Exists() && FindProxy<TinyHudProxy>() is { } proxy)
            proxy.RecycleViewObject(m_loadedAs, obj, config.popType);
        else
            CoreUtils.assetService?.Destroy(obj.OrNull());
        (loadType, obj, GivesWay) = (PopLoadType.None, null, false);
    }

    /// <summary>Whether the object is to have this view now, apart from level, screen and fog.</summary>
    public virtual bool CheckView(LodPopDataContent data) => true;

    public void ForceRefreshView(LodPopDataContent data)
    {
        if (obj.Exists())
            OnRefreshView(data);
    }

    /// <summary>Fades it in or out by the level, and fills it.</summary>
    public void RefreshView(LodPopDataContent data)
    {
        if (obj.Exists() && Fade(config.Holds(TinyHudHelper.Level) && !GivesWay))
            OnRefreshView(data);
    }

    public virtual void MakeWay(LodPopDataContent data, bool givesWay)
    {
        if (givesWay == GivesWay)
            return;

        GivesWay = givesWay;
        RefreshView(data);
    }

    public abstract void RePosition(Vector3 place);

    /// <summary>What it covers of the canvas, counted from the middle. Only while it is loaded.</summary>
    internal abstract Rect Extent(in HudProjection projection);

    public virtual string GetAssetName(LodPopDataContent data) => config.assetName;

    /// <summary>Puts a fresh or a used object into its place, unseen.</summary>
    protected abstract void SetUp(SceneObject made, Vector3 place);

    /// <summary>False if it need not be filled.</summary>
    protected abstract bool Fade(bool isInRange);

    protected virtual void OnRefreshView(LodPopDataContent data)
    {
    }

    private void Instantiate(LodPopDataContent data) => CoreUtils.assetService.Instantiate(m_loadedAs, made =>
    {
        if (loadType == PopLoadType.Loading)
        {
            Take(made, data);
            return;
        }

        Log.Info($"loadedObj加载完成但是状态不正确！{m_loadedAs}{loadType}");
        CoreUtils.assetService.Destroy(made);
    });

    private void Take(SceneObject made, LodPopDataContent data)
    {
        (loadType, obj, made.Name) = (PopLoadType.Done, made, $"{m_loadedAs}_{data.objectId}");
        SetUp(made, data.GetPosValue());
        OnRefreshView(data);
    }
}
