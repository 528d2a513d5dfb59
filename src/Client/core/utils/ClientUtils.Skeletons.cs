using System.Runtime.CompilerServices;
using Engine.UI;

namespace Client;

// Loading skeletons into widgets and scene renderers, with effects on their bones.
public static partial class ClientUtils
{
    private const string EffectsNode = "effects";

    /// <summary>The skeleton that each view was last asked to show.</summary>
    private static readonly ConditionalWeakTable<Component, string> s_wantedSkeletons = [];

    /// <summary>The newest request wins, and the callback of one that it has replaced does not come. It comes after a failure.</summary>
    public static void LoadSkeleton(SkeletonGraphic graphic, string assetName, Action? callback = null) =>
        LoadSkeletonInto(graphic, assetName, callback);

    /// <inheritdoc cref="LoadSkeleton(SkeletonGraphic, string, Action?)"/>
    public static void LoadSkeleton(SkeletonRenderer renderer, string assetName, Action? callback = null) =>
        LoadSkeletonInto(renderer, assetName, callback);

    /// <summary>Loads the skeleton and puts an effect on each named bone. No callback comes if another skeleton has taken over.</summary>
    /// <param name="effects">The effect templates by bone name.</param>
    public static void LoadSkeletonAndEffects(
        SkeletonRenderer renderer, string assetName, IReadOnlyDictionary<string, string> effects, Action? callback = null)
    {
        CoreUtils.assetService.Destroy(renderer.Object.Find(EffectsNode));
        LoadSkeleton(renderer, assetName, () =>
        {
            var waiting = effects.Count;
            if (waiting == 0 || renderer.Data?.Name != assetName)
            {
                callback?.Invoke();
                return;
            }

            foreach (var (bone, effectName) in effects)
            {
                CoreUtils.assetService.Instantiate(effectName, effect =>
                {
                    if (renderer.IsMissing() || renderer.Data?.Name != assetName)
                    {
                        CoreUtils.assetService.Destroy(effect);
                        return;
                    }

                    PutOnBone(renderer, bone, effect, effectName);
                    if (--waiting == 0)
                        callback?.Invoke();
                });
            }
        });
    }

    /// <param name="skin">Null for the default skin of the data.</param>
    public static SkeletonGraphic ChangeSkeletonGraphic(SkeletonGraphic graphic, SkeletonData data, string? skin = null) =>
        ChangeSkeleton(graphic, data, skin);

    /// <inheritdoc cref="ChangeSkeletonGraphic"/>
    public static SkeletonRenderer ChangeSkeletonAnimation(SkeletonRenderer renderer, SkeletonData data, string? skin = null) =>
        ChangeSkeleton(renderer, data, skin);

    /// <summary>Starts the figure anew, in a skin and with an animation.</summary>
    public static void PlaySkeleton(SkeletonGraphic? graphic, string initSkinName, string amname, bool isLoop)
    {
        if (graphic.IsMissing())
            return;

        graphic.InitialSkin = initSkinName;
        graphic.StartingAnimation = null;
        graphic.Initialize();
        graphic.Skeleton?.Play(amname, isLoop);
    }

    private static void LoadSkeletonInto<T>(T view, string assetName, Action? callback) where T : Component, ISkeletonView
    {
        s_wantedSkeletons.AddOrUpdate(view, assetName);
        Request<SkeletonData>(assetName, view, data =>
        {
            if (!s_wantedSkeletons.TryGetValue(view, out var wanted) || wanted != assetName)
                return;
            if (data != null)
                ChangeSkeleton(view, data, null);
            callback?.Invoke();
        });
    }

    private static T ChangeSkeleton<T>(T view, SkeletonData data, string? skin) where T : Component, ISkeletonView
    {
        if (view.Exists())
        {
            s_wantedSkeletons.AddOrUpdate(view, data.Name);
            view.InitialSkin = skin ?? data.DefaultSkin;
            view.Data = data;
        }

        return view!;
    }

    private static void PutOnBone(SkeletonRenderer renderer, string bone, SceneObject effect, string effectName)
    {
        if (effect.IsMissingAsset)
        {
            Log.Error($"Not found effect asset '{effectName}', please checking!!!");
            CoreUtils.assetService.Destroy(effect);
            return;
        }

        effect.SetLayerOfTree(Layers.Of("UI3DObject"));
        PlaceUnder(renderer.Object.Find(EffectsNode) ?? new SceneObject(EffectsNode, renderer.Object), effect);
        var follower = effect.GetOrAdd<BoneFollower>();
        follower.Source = renderer;
        follower.FollowScale = true;
        follower.BoneName = bone;
    }
}
