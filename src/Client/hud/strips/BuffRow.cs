using SprotoType;

namespace Client;

/// <summary>The icons of the effects on the city, one for each group. A tap lists them with their times.</summary>
public sealed class BuffRow(UI_Item_MainIFBuff_SubView firstIcon)
{
    private readonly List<UI_Item_MainIFBuff_SubView> m_cityBuffViewList = [];

    public void RefreshCityBuffView()
    {
        var statuses = Proxy<CityBuffProxy>().GetCityBuffList().Select(buff => buff.NormalStatusDefine).OfType<NormalStatusDefine>()
            .DistinctBy(status => status.group).OrderBy(status => status.id).ToList();
        m_cityBuffViewList.Clear();
        firstIcon.Repeat(statuses.Count, (icon, index) => Show(icon, statuses[index]));
    }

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

    private void Show(UI_Item_MainIFBuff_SubView icon, NormalStatusDefine status)
    {
        icon.gameObject.Name = $"{status.id}";
        icon.Show(status);
        icon.m_UI_Item_MainIFBuff_GameButton.OnClick(() => UI.s_buffList.Show(icon.gameObject.Position));
        m_cityBuffViewList.Add(icon);
    }
}
