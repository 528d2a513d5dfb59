/*
 * Fills the object pools from a profile, strictly one template after another. Each step gets the
 * rest of the work as a callback and must call it exactly once, or the chain stops. Filling asks
 * for the configured number of objects and destroys each on arrival, which returns it to its pool.
 */
namespace Client;

// Filling pools at start-up, one object a frame.
public sealed partial class AddressAssetService
{
    private const string WarmUpProfile = "PreWarmUpAssets";

    private bool m_isPreWarmed;

    public override void WarmupAllPoolItems()
    {
        if (m_isPreWarmed)
            return;

        // Set before the load, so a second call while the profile is still loading starts nothing.
        m_isPreWarmed = true;
        LoadAssetAsync<DataAsset>(WarmUpProfile, record =>
        {
            if (record.asset() is AddressAssetProfile profile)
                WarmNext(new Queue<AssetWarmUpConfig>(profile.m_warmUpAssets));
        });
    }

    private void WarmNext(Queue<AssetWarmUpConfig> configs)
    {
        // A blank name returns null and never calls back, so the chain has to be continued here.
        if (!configs.TryDequeue(out var config))
            m_log.Info("WarmupAllPoolItems complete");
        else if (LoadAssetAsync<SceneObject>(config.assetName, record => Warm(config, record, () => WarmNext(configs))) == null)
            WarmNext(configs);
    }

    private void Warm(AssetWarmUpConfig config, IAsset record, Action next)
    {
        record.DontDestroyOnLoad();
        // With a count of 0, Park would never run and the chain would end, so such an entry only
        // keeps its template loaded.
        if (record.asset() is not SceneObject template || config.instanceNum <= 0)
        {
            next();
        }
        else if (template.Get<ObjectPoolItem>() == null)
        {
            m_log.Error("{0} has instanceNum, but dont contain ObjectPoolItem", config.assetName);
            next();
        }
        else
        {
            FillPool(config, next);
        }
    }

    private void FillPool(AssetWarmUpConfig config, Action next)
    {
        var pools = ObjectPoolMgr.GetInstance();
        pools.SetDontClean(config.assetName);
        pools.SetForceFill(config.assetName, true);

        var missing = config.instanceNum;
        for (var i = 0; i < config.instanceNum; i++)
            InstantiateOnePerFrame(config.assetName, Park);

        void Park(SceneObject made)
        {
            if (config.showActiveFalse)
                made.SetActive(false);

            Destroy(made);
            if (--missing > 0)
                return;

            pools.SetForceFill(config.assetName, false);
            next();
        }
    }
}
