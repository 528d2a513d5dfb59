namespace Client;

// During the guide the city stands at a fixed place, among scripted objects. Positions are in server units.
public sealed partial class GuideProxy
{
    private const int UnitsPerMapPosition = 6000;

    private static readonly Vector2 s_defaultMapPosition = new(137, 1106);

    private bool m_isChangeCityPos;
    private (int x, int y) m_roleCityPos;
    private List<(int x, int y)> m_needHideFogList = [];

    /// <summary>Whether a march, a monster or a scout is one of the guide's scripted ones.</summary>
    public static bool IsGuide(LandObjDataBase data) => data is MovingLandObjData
    {
        isGuide: true,
        objectType: RssType.Troop or RssType.Scouts or RssType.Monster or RssType.SummonAttackMonster or RssType.SummonConcentrateMonster,
    };

    public Vector2 GetGuideCityPos()
    {
        if (Data.Config.GuidePlayerCoordinate is [var x, var y, ..])
            return new Vector2(x, y) * UnitsPerMapPosition;

        CoreUtils.logService.Info("s_config GuidePlayerCoordinate is null or GuidePlayerCoordinate.Count < 2", Color.Red);
        return s_defaultMapPosition * UnitsPerMapPosition;
    }

    /// <summary>Keeps the city's real position while it is shown at the guide's.</summary>
    public void SetCityPos((int x, int y) pos) => (m_roleCityPos, m_isChangeCityPos) = (pos, true);

    public void SetCityPosStatus(bool isChanged) => m_isChangeCityPos = isChanged;

    public (int x, int y) GetCityPos() => m_roleCityPos;

    public bool IsChangeCityPos() => m_isChangeCityPos;

    /// <summary>The tiles of fog that the guide has opened, to be closed again.</summary>
    public void SetNeedHideFogList(List<(int x, int y)> tiles) => m_needHideFogList = tiles;

    public List<(int x, int y)> GetNeedHideFogList() => m_needHideFogList;
}
