namespace Client;

/// <summary>The icons of the effects on the city, one for each group. A tap lists them with their times.</summary>
public sealed partial class BuffRow(UI_Item_MainIFBuff_SubView firstIcon)
{
    private readonly List<UI_Item_MainIFBuff_SubView> m_cityBuffViewList = [];

    public void RefreshCityBuffView()
    {
        var statuses = Proxy<CityBuffProxy>().GetCityBuffList().Select(buff => buff.NormalStatusDefine).OfType<NormalStatusDefine>()
            .DistinctBy(status => status.group).OrderBy(status => status.id).ToList();
        m_cityBuffViewList.Clear();
        firstIcon.Repeat(statuses.Count, (icon, index) => Show(icon, statuses[index]));
    }

    private void Show(UI_Item_MainIFBuff_SubView icon, NormalStatusDefine status)
    {
        icon.gameObject.Name = $"{status.id}";
        icon.Show(status);
        icon.m_UI_Item_MainIFBuff_GameButton.OnClick(() => UI.s_buffList.Show(icon.gameObject.Position));
        m_cityBuffViewList.Add(icon);
    }
}
