/*
 * Shows how far a scout's search of a cave has come, measured by the server's clock; without a
 * scout Create makes no bar, and Close then does nothing.
 */
namespace Client;

/// <summary>The bar over a cave, which fills while a scout searches it.</summary>
public sealed class VisitCaveHudView
{
    private HUDUI? m_hudUI;
    private ScoutLandObjData? m_scoutData;

    public void Create(CaveLandObjData cave)
    {
        if ((m_scoutData = TroopHelp.GetScoutLandObjData(cave.VisitingScoutId)) == null)
            return;

        m_hudUI = HUDUI
            .Register(UI_Tip_WorldVisitingCaveView.VIEW_NAME, typeof(UI_Tip_WorldVisitingCaveView), HUDLayer.world, cave.gameobject)
            .SetCameraLodDist(0, TroopHUDMediator.FarthestZoom).SetUpdateCallback(UpdateVisitingProgressBar, 1).Show();
    }

    public void Close() => m_hudUI?.Close();

    /// <summary>
    /// From 100 to 160, a server time of 130 gives 0.5. The lower bound of 1 prevents a division by
    /// zero when both times are equal.
    /// </summary>
    private void UpdateVisitingProgressBar() => (m_hudUI?.gameView as UI_Tip_WorldVisitingCaveView)?.m_sd_count_GameSlider.Value =
        (double)(ServerNow - m_scoutData!.StatusStartTime) / Math.Max(1, m_scoutData.StatusEndTime - m_scoutData.StatusStartTime);
}
