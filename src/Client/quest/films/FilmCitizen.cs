using Status = Client.CityNpc.ENUM_CITY_NPC_STATUS;

namespace Client;

/// <summary>Somebody who runs from one place to another, and vanishes.</summary>
internal sealed class FilmCitizen
{
    private CityNpc? m_figure;
    private bool m_isGone;

    /// <param name="home">What it goes with: the city, or the village.</param>
    /// <param name="shellName">The template that carries the unit, and gives it the size that fits its home.</param>
    /// <param name="model">The unit's template.</param>
    /// <param name="from">Where it starts, in the world.</param>
    /// <param name="to">Where it runs to.</param>
    /// <param name="speed">Client units a second.</param>
    /// <param name="arrived">Runs when the figure is there, or could not be loaded.</param>
    public void Run(SceneObject home, string shellName, string model, Vector2 from, Vector2 to, float speed, Action? arrived = null)
    {
        var assets = CoreUtils.assetService;
        assets.Instantiate(shellName, shell =>
        {
            shell.SetActive(false);
            if (m_isGone || home.IsMissing() || TroopLodMgr.Instance is not { } frames)
            {
                assets.Destroy(shell);
                arrived?.Invoke();
                return;
            }

            shell.SetParent(home);
            frames.LoadSpriteAniConfig(model, () => assets.Instantiate(model, unit =>
            {
                if (unit.IsMissingAsset)
                    Log.Error("村民加载失败");
                if (m_isGone || unit.IsMissingAsset || shell.Get<CityNpc>() is not { } figure)
                {
                    assets.Destroy(unit);
                    assets.Destroy(shell.OrNull());
                }
                else
                {
                    shell.SetActive(true);
                    m_figure = figure;
                    CityNpc.InitCityNPC(figure, unit, CitizenColor);
                    CityNpc.SetCityNpcShowFootprint(figure, true);
                    CityNpc.ResetNpcPosition(figure);
                    CityNpc.SetNpcStatus(figure, Status.RUN, from, to, speed, CityNpc.ENMU_CARRY_RESOURCE_TYPE.NONE);
                }

                arrived?.Invoke();
            }));
        });
    }

    /// <summary>One that has not come yet never comes.</summary>
    public void FadeOut()
    {
        m_isGone = true;
        m_figure.OrNull()?.FadeOut();
        m_figure = null;
    }

    private static Color CitizenColor => TroopHelp.GetTroopAlignColor(TroopHelp.ArmyCampType.PlayerAndAlliance);
}
