namespace Client;

/// <summary>Replaces the main screen by the owner's banner while the camera is close over another player's city.</summary>
public sealed class ForeignCityWatch(SceneObject mainScreen)
{
    private long m_curViewCityRid;

    public void OnCityInView(long rid)
    {
        if (m_curViewCityRid != 0 || rid == Proxy<PlayerProxy>().Rid)
            return;

        m_curViewCityRid = rid;
        mainScreen.SetActive(false);
        UI.s_shareCityView.Show(new InCityViewData(EnumInCityViewType.World, rid));
    }

    public void OnCityOutView(long rid)
    {
        if (rid != m_curViewCityRid)
            return;

        m_curViewCityRid = 0;
        mainScreen.SetActive(true);
        UI.s_shareCityView.Close();
        foreach (var other in Global<GlobalViewLevelMediator>().m_isViewCityIDDefaultView)
            OnCityInView(other);
    }
}
