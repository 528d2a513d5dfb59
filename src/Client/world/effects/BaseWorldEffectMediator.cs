namespace Client;

/// <summary>Why an object's effects are looked at again.</summary>
public enum MapObjEffectEvent
{
    None,
    BuildingEnd,
}

/// <summary>Decides which effects one object of the map shows.</summary>
public interface IBaseWorldEffectMediator
{
    void Init(LandObjDataBase objectInfoEntity);

    void UpdateEffects(LandObjDataBase objectInfoEntity, MapObjEffectEvent mapEvent);

    void DisposeEffect();

    void Destroy();
}

/// <summary>
/// Keeps the effects of one map object by their asset names, and remembers what is asked of those that are still loading.
/// </summary>
public class BaseWorldEffectMediator : IBaseWorldEffectMediator
{
    protected readonly HashSet<string> loadingEffect = [];
    protected readonly Dictionary<string, SceneObject> loadedEffect = [];
    protected readonly HashSet<string> wantDestroyedLoadingEffect = [];
    protected readonly HashSet<string> wantSetEffectActive = [];

    public virtual void Init(LandObjDataBase objectInfoEntity)
    {
    }

    public virtual void UpdateEffects(LandObjDataBase objectInfoEntity, MapObjEffectEvent mapEvent)
    {
    }

    /// <summary>An effect that is not there is loaded to be shown, but not to be hidden.</summary>
    /// <param name="objectInfoEntity">Whose effect it is.</param>
    /// <param name="effectName">Its asset.</param>
    /// <param name="value">Whether it shows.</param>
    /// <param name="delPre">Lets a loaded effect go afterwards.</param>
    public void SetEffectActive(LandObjDataBase objectInfoEntity, string effectName, bool value, bool delPre = false)
    {
        if (loadedEffect.TryGetValue(effectName, out var effect))
        {
            effect.OrNull()?.SetActive(value);
            if (delPre && effect.Exists())
                DestroyEffect(effectName);
        }
        else if (value)
        {
            wantSetEffectActive.Add(effectName);
            CreateEffect(objectInfoEntity, effectName);
        }
    }

    public void CreateEffect(LandObjDataBase objectInfoEntity, string effectName)
    {
        if (!loadedEffect.ContainsKey(effectName) && loadingEffect.Add(effectName))
            CoreUtils.assetService.Instantiate(effectName, effect => OnArrived(objectInfoEntity, effectName, effect));
    }

    /// <summary>An effect that is not there goes when it next arrives.</summary>
    public void DestroyEffect(string effectName)
    {
        if (loadedEffect.Remove(effectName, out var effect))
            CoreUtils.assetService.Destroy(effect);
        else
            wantDestroyedLoadingEffect.Add(effectName);
    }

    /// <summary>Lets the effects go that have arrived.</summary>
    public void DisposeEffect()
    {
        foreach (var effect in loadedEffect.Values.Where(effect => effect.Exists()))
            CoreUtils.assetService.Destroy(effect);
        loadedEffect.Clear();
    }

    /// <summary>Those that are still loading go too: nobody would ever remove them.</summary>
    public virtual void Destroy()
    {
        DisposeEffect();
        wantDestroyedLoadingEffect.UnionWith(loadingEffect);
    }

    /// <summary>Puts the effect at the object's own place.</summary>
    protected virtual void OnLoadedEffect(LandObjDataBase objectInfoEntity, string effectName, SceneObject obj)
    {
        if (objectInfoEntity.gameobject.OrNull() is not { } owner)
            return;

        obj.SetParent(owner);
        (obj.LocalPosition, obj.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }

    private void OnArrived(LandObjDataBase owner, string name, SceneObject effect)
    {
        loadingEffect.Remove(name);
        loadedEffect[name] = effect;
        if (wantSetEffectActive.Remove(name))
            effect.SetActive(true);
        if (wantDestroyedLoadingEffect.Remove(name))
            DestroyEffect(name);
        else
            OnLoadedEffect(owner, name, effect);
    }
}
