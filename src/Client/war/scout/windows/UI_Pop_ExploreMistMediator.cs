using Engine.UI;

namespace Client;

/// <summary>
/// The pop-up of a block of fog: which of its tiles are still covered, and the way to a scout. It is opened with a point in it.
/// </summary>
public sealed class UI_Pop_ExploreMistMediator(SceneObject go) : WindowMediator<UI_Pop_ExploreMistView>(go)
{
    private const int PlaceText = 300032;
    private const int PositionsPerTile = 3;

    private Vector2 m_pos;
    private bool m_goesOn;

    public override void WinClose()
    {
        if (!m_goesOn)
            FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
    }

    protected override void BindUIData()
    {
        m_pos = OpenData<Vector2>();
        var (fog, side) = (Global<FogSystemMediator>(), FogOfWar.GROUP_SIZE);
        var (tile, width) = (fog.Pos2Tile(m_pos.X, m_pos.Y), side * PositionsPerTile);
        var (left, bottom) = (tile.x / side * width, tile.y / side * width);
        view.m_pl_pos.PlaceBeside(PosHelper.UnitV2ToClientUnitV3(m_pos));
        view.m_pl_pos.m_lbl_position_LanguageText.text = PosHelper.FormatClientPosToUnit(m_pos);
        view.m_lbl_pos1_LanguageText.Set(PlaceText, left, bottom + width);
        view.m_lbl_pos2_LanguageText.Set(PlaceText, left + width, bottom);
        view.m_ck_Situ_GameToggle.IsOn = Proxy<ScoutProxy>().IsStationAfterClearFog;

        var (covered, grid) = (fog.GetGroupFog(tile, side), view.m_img_mist_GridLayoutGroup);
        grid.CellSize = grid.Object.Rect()!.Size / side;
        view.m_fog_img.Repeat(side * side, (cell, i) =>
        {
            var puff = cell.m_img_fog_PolygonImage;
            puff.SetVisible(covered.Contains((i % side, side - 1 - (i / side))));
            Drift(puff, i, grid.CellSize);
        });
    }

    protected override void BindUIEvent()
    {
        view.m_ck_Situ_GameToggle.ValueChanged.AddListener(isOn => Proxy<ScoutProxy>().IsStationAfterClearFog = isOn);
        view.m_UI_Model_StandardButton_Yellow.OnClick(OnSearchClick);
    }

    /// <summary>Puffs of many sizes and greys, out of line, look like one bank of fog. Each cell has always the same.</summary>
    private static void Drift(PolygonImage puff, int cell, Vector2 size)
    {
        var (x, y, tone) = (Chance(0.618f), Chance(0.755f), Chance(0.57f));
        puff.RectTransform.AnchoredPosition = new Vector2(x - 0.5f, y - 0.5f) * size * 0.55f;
        puff.Object.LocalScale = new Vector3((x < 0.5f ? -1 : 1) * (1.05f + (0.5f * tone)), 1.05f + (0.4f * y), 1);
        puff.Color = Color.Lerp(new Color(0.74f, 0.81f, 0.9f), Color.White, tone);

        float Chance(float step) => (cell + 1) * step % 1;
    }

    private void OnSearchClick()
    {
        m_goesOn = true;
        Close();
        UI.s_scoutSelectMenu.Show(new ScoutSelectParam { pos = m_pos });
    }
}
