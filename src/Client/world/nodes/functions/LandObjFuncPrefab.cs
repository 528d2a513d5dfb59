/*
 * Loads one scene object for a node and owns it until disposal. Load moves the state from None to
 * Loading, Take moves it to Done, and OnDispose returns it to None, which is also how a late
 * delivery is recognised. A changed value only queues the node in LandObjFuncSys; it loads nothing
 * by itself.
 */
namespace Client;

public enum ELandObjLoadState
{
    None,
    Loading,
    Done,
}

/// <summary>Makes a scene object from its node's template: at once in view, else when its turn comes.</summary>
public sealed class LandObjFuncPrefab(LandObjNodeBase node) : LandObjFuncBase(node, ELandObjFuncType.Refresh)
{
    public SceneObject? gameobject;
    public ELandObjLoadState eLoadState;

    public override void DoFunc()
    {
        if (!string.IsNullOrEmpty(Node.NodeData.PrefabName.Value))
            Load(LoadCallback);
    }

    public override void OnDirty<T>(T value, T before) => LandObjFuncSys.Instance.lst_Refresh.Add(Node);

    public void Load(Action<SceneObject>? callback)
    {
        // A call while loading or when done is ignored, and its callback is never invoked.
        if (eLoadState != ELandObjLoadState.None || gameobject != null)
            return;

        // Set before the request, because Take destroys whatever arrives in another state.
        eLoadState = ELandObjLoadState.Loading;
        var data = Node.NodeData;
        if (Common.IsInViewPort2DS(null, data.objectPos.X, data.objectPos.Y))
            CoreUtils.assetService.Instantiate(data.PrefabName.Value, Take);
        else
            CoreUtils.assetService.InstantiateOnePerFrame(data.PrefabName.Value, Take);

        void Take(SceneObject made)
        {
            // The function was disposed while the object was loading, so nobody would own it.
            if (eLoadState != ELandObjLoadState.Loading)
            {
                CoreUtils.assetService.Destroy(made);
                return;
            }

            (eLoadState, gameobject) = (ELandObjLoadState.Done, made);
            made.Name = LandObjUtil.GetPrefabLogicName(data.objectType, data.objectId);
            callback?.Invoke(made);
        }
    }

    public void LoadCallback(SceneObject made) => made.SetParent(LandObjFuncSys.Instance.GetRoot());

    protected override void OnDispose()
    {
        CoreUtils.assetService.Destroy(gameobject);
        (eLoadState, gameobject) = (ELandObjLoadState.None, null);
    }
}
