/*
 * Plants a strip of seven triangles with trees and lays three kinds of helper drawings over it.
 * Plant rebuilds the woods from nothing at each density, and the triangle lines are flags on the
 * helper that it creates. Tiles and domains are objects of their own that Toggle makes or
 * destroys. InitData plants first, so the woods exist before any button can ask for their lines.
 * Everything hangs under the field.
 */
using System.Text.Json;

namespace Client;

/// <summary>
/// The sample of what helps to build the map: a strip of triangles with its trees, thicker or thinner at each press, and the lines that
/// show triangles, tiles and domains.
/// </summary>
public sealed class UI_Sample_WoodsMediator(SceneObject go) : FieldSampleMediator<UI_Sample_WoodsView>(go)
{
    private const float Step = 3, Depth = 5, Zoom = 980, Apart = 0.55f;
    private const int Triangles = 7, TreesPerUnit = 6;

    private static readonly UIInfo s_window = new(UI_Sample_WoodsView.VIEW_NAME, typeof(UI_Sample_WoodsView), UI.s_popWin);

    private SceneObject? m_woods, m_tiles, m_domains;

    public static void Open()
    {
        SampleWindows.Hub.Close();
        s_window.Show();
    }

    /// <summary>
    /// Starts with the same density as the Middling button.
    /// </summary>
    protected override void InitData()
    {
        LookAtField(Zoom);
        Plant(0.6f);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_back_GameButton.OnClick(() => onMenuBackCallback());
        UI_Sample_HubMediator.Offer(view.m_btn1, "Thin", () => Plant(0.2f));
        UI_Sample_HubMediator.Offer(view.m_btn2, "Middling", () => Plant(0.6f));
        UI_Sample_HubMediator.Offer(view.m_btn3, "Thick", () => Plant(1));
        UI_Sample_HubMediator.Offer(view.m_btn4, "Triangles", ShowTriangles);
        UI_Sample_HubMediator.Offer(view.m_btn5, "Tiles", ShowTiles);
        UI_Sample_HubMediator.Offer(view.m_btn6, "Domains", ShowDomains);
    }

    /// <summary>The corners lie in turn in front and behind.</summary>
    private static Vector3 Corner(int number) => new((number - ((Triangles + 1) / 2f)) * Step, 0, (number % 2 == 0 ? -0.5f : 0.5f) * Depth);

    private void ShowTriangles()
    {
        var woods = m_woods!.Get<GizmosHelper>()!;
        // Points from an earlier press are cleared first, or they would be added again each time.
        woods.ClearTreePoints();
        woods.AddTreePoints(woods.GetTreesPoint());
        // All four flags take the opposite of DrawTriangle, so they switch together even if they
        // differed before.
        woods.DrawTriangle = woods.DrawRect = woods.DrawIndexLabel = woods.DrawTreeLine = !woods.DrawTriangle;
    }

    private void ShowTiles()
    {
        // Null means that this press has hidden the tiles, so there is nothing to set up.
        if (Toggle(ref m_tiles, "Tiles") is { } tiles)
        {
            var grid = tiles.Add<TileMapHelper>();
            (grid.tile_row, grid.tile_col, grid.tile_size) = (4, 10, 2);
        }
    }

    private void ShowDomains()
    {
        if (Toggle(ref m_domains, "Domains") is not { } domains)
            return;

        DomainGizmosItem[] items = [new(0, 0, 8, 3), new(8, 0, 13, 5), new(2, 3, 8, 7)];
        // The helper takes its data as a path, so the items go through a file, which must be
        // written before the path is set. Each showing overwrites the same file.
        var path = Path.Combine(AppFolders.Temporary, "domains.json");
        File.WriteAllText(path, JsonSerializer.Serialize(items));
        domains.Add<TerritoryGizmosHelper>().SourceDataPath = path;
    }

    private SceneObject? Toggle(ref SceneObject? shown, string name)
    {
        // Must be read before the object is destroyed. The result is the new object when this
        // press shows it and null when it hides it; the caller's field is set to the same.
        var wasShown = shown.Exists();
        shown.OrNull()?.Destroy();
        return shown = wasShown ? null : new SceneObject(name, Field) { LocalPosition = Corner(0) };
    }

    private void Plant(float density)
    {
        // The trees are children of the woods, so they go with them. At the first planting there
        // is nothing to destroy.
        m_woods.OrNull()?.Destroy();
        m_woods = new SceneObject("Woods", Field);
        var woods = m_woods.Add<GizmosHelper>();
        // Each triangle shares two corners with the next, so 7 triangles need corners 0 to 8 and
        // give 21 points, three for each.
        woods.SetData([.. Enumerable.Range(0, Triangles).SelectMany(i => new[] { Corner(i), Corner(i + 1), Corner(i + 2) })]);
        woods.SetDensity(density);
        woods.SetTrees(TreesPerUnit, Apart);
        // Asked only after the corners, density and spacing are set, since the places are worked
        // out from them.
        foreach (var place in woods.GetTreesPoint())
        {
            var tree = Assets.Instantiate("sample_tree", m_woods);
            tree.LocalPosition = place;
        }
    }
}
