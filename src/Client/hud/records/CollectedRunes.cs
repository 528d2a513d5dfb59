// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

public sealed partial class BuffRow
{
    /// <summary>Flies a rune's effect from the march that has gathered it to its icon.</summary>
    /// <param name="notice">Its numbers are the march and the kind of rune.</param>
    public void PlayCollectRuneFinishEffect(Role_RoleNotify.request? notice)
    {
        if (notice?.numArg is not [var marchId, var runeId, ..] || Data.Find<MapItemTypeDefine>((int)runeId) is not { } rune
            || TroopHelp.GetArmyLandObjData(marchId) is not { } army || army.gameobject.OrNull() is not { } figure
            || !MarchStrip.IsInView(army))
            return;

        var target = m_cityBuffViewList.Find(icon =>
            rune.buffData?.Contains(icon.CityBuffId) == true && Data.Get<NormalStatusDefine>(icon.CityBuffId).icon != "");
        if (target != null)
            Global<GlobalEffectMediator>().FlyBuffEffect(rune, GlobalEffectMediator.GetUIPos(figure.Position), target.m_root_RectTransform);

        CoreUtils.assetService.Instantiate(Data.Config.collectFinishEffect, effect =>
        {
            if (figure.IsMissing())
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            effect.SetParent(figure);
            (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, Vector3.One);
        });
    }
}

public sealed partial class MainInterfaceMediator
{
    internal void OnRuneCollected(Role_RoleNotify.request notice) => m_buffs.PlayCollectRuneFinishEffect(notice);
}
