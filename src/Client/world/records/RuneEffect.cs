// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Runes come only as records, so the game shows none; the map's sample does.</summary>
public static class RuneEffect
{
    extension(WorldMgrMediator)
    {
        public static void ShowRuneEffect(MapObjectInfoEntity rune, SceneObject go)
        {
            if (Data.Find<MapItemTypeDefine>((int)rune.runeId)?.itemEffectShow is not { Length: > 0 } effectName || HasEffect())
                return;

            var holder = new Handle(go);
            CoreUtils.assetService.Instantiate(effectName, effect =>
            {
                if (holder.IsMissing || HasEffect())
                {
                    CoreUtils.assetService.Destroy(effect);
                    return;
                }

                effect.SetParent(go);
                (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, Vector3.One);
            });

            bool HasEffect() => go.Find($"{effectName}(Clone)") != null;
        }
    }
}
