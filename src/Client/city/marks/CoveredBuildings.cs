namespace Client;

/// <summary>The types of building whose bubbles give way to the open menu, or to the VIP's free speed-up.</summary>
/// <param name="covered">Told a type that has been covered.</param>
/// <param name="released">Told one that one of the two has left.</param>
public sealed class CoveredBuildings(Action<EnumCityBuildingType> covered, Action<EnumCityBuildingType> released)
{
    private EnumCityBuildingType m_hideBuildingType, m_vipHideBuildType;

    public bool Contains(EnumCityBuildingType type) => type == m_hideBuildingType || type == m_vipHideBuildType;

    public void MenuOpened(long index) => Cover(ref m_hideBuildingType, index);

    public void MenuClosed() => Release(ref m_hideBuildingType);

    public void VipShown(long index) => Cover(ref m_vipHideBuildType, index);

    public void VipClosed() => Release(ref m_vipHideBuildType);

    private void Cover(ref EnumCityBuildingType hidden, long index)
    {
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByindex(index) is not { type: var type } || type == hidden)
            return;

        Release(ref hidden);
        covered(hidden = type);
    }

    private void Release(ref EnumCityBuildingType hidden)
    {
        var type = hidden;
        hidden = 0;
        if (type != 0)
            released(type);
    }
}
