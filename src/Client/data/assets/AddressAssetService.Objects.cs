namespace Client;

// Making objects from templates and taking them back.
public sealed partial class AddressAssetService
{
    private readonly HashSet<string> m_objectHasPool = [];

    /// <summary>The requests whose templates have loaded; without a template, those that go straight to a pool.</summary>
    private readonly Queue<(InstanceRequest Request, IAsset? Template)> m_ready = new();

    public override void Destroy(SceneObject? gameObject)
    {
        if (gameObject is null or { IsDestroyed: true })
            return;

        if (gameObject.Get<ObjectPoolItem>() is not { poolName: { Length: > 0 } poolName } item)
        {
            gameObject.Destroy();
            return;
        }

        ObjectPoolMgr.GetInstance().GetPool(poolName).DeSpawn(gameObject, item, false);
        m_objectHasPool.Add(poolName);
    }

    public override void Destroy(SceneObject? gameObject, float fadeTime) => Destroy(gameObject);

    private protected override void Instantiate(InstanceRequest request)
    {
        var name = request.assetName;
        if (string.IsNullOrWhiteSpace(name))
        {
            Log.Error("Instantiate assetName is null");
        }
        else if (m_objectHasPool.Contains(name))
        {
            // A pool does not ask for the state that the instance has now, but the request can still be withdrawn while it waits.
            m_ready.Enqueue((request.IsCancelled ? request with { assetInstance = null } : request, null));
        }
        else if (request.assetInstance == null)
        {
            m_log.Error("AssetName = " + name + ", Please check assetInstance == null");
        }
        else if (!request.IsCancelled)
        {
            LoadAssetAsync<SceneObject>(name, template => Hold(request, template), null);
        }
    }

    private protected override void DeliverObjects()
    {
        // No object arrives in the frame that asked for it, so a closed window is gone before its successor binds.
        for (var left = m_ready.Count; left > 0; left--)
        {
            var (request, template) = m_ready.Dequeue();
            if (request.Frame == Time.Frame)
            {
                m_ready.Enqueue((request, template));
                continue;
            }

            template?.Release();
            try
            {
                Deliver(request, template);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    private void Hold(InstanceRequest request, IAsset template)
    {
        template.Retain();

        // Making a large template takes as long as copying it and opening its window, so the copy comes in the frame after.
        var madeIn = (template as AddressAsset<SceneObject>)?.MadeIn ?? -1;
        m_ready.Enqueue((request with { Frame = Math.Max(request.Frame, madeIn) }, template));
    }

    private static void Deliver(InstanceRequest request, IAsset? record)
    {
        var name = request.assetName!;
        if (request.IsCancelled)
            return;

        if (record == null)
        {
            ObjectPoolMgr.GetInstance().GetPool(name).Spawn(request.callback);
        }
        else if (record.asset() is not SceneObject template)
        {
            request.callback?.Invoke(Assets.CreateMissing(name));
        }
        else if (template.Get<ObjectPoolItem>() is { } item)
        {
            item.poolName = string.IsNullOrEmpty(item.poolName) ? name : item.poolName;
            ObjectPoolMgr.GetInstance().GetPool(item.poolName).Spawn(request.callback);
        }
        else
        {
            var copy = template.Copy();
            record.Attack(copy);
            request.callback?.Invoke(copy);
        }
    }
}
