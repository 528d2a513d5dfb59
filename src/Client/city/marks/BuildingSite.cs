using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>The bar and the scaffold of one building on which builders work.</summary>
public sealed class BuildingSite(long index)
{
    private const string UpgradeIcon = "ui_mainmenu[img_mmu_levelup]", ConstructionIcon = "ui_mainmenu[img_mmu_building]";

    private static readonly Vector2 s_barOffset = new(0, -50);

    private readonly int m_levelBefore = City.GetBuildingInfoByindex(index)?.level ?? 0;

    private HUDUI? m_bar;
    private SceneObject? m_scaffold;

    /// <summary>Stands for the scaffold that is on its way. One that arrives for another is not wanted any more.</summary>
    private object? m_scaffoldRequest;

    /// <summary>The work has been finished, not called off.</summary>
    public bool HasRisen => City.GetBuildingInfoByindex(index)?.level > m_levelBefore;

    private CityBuildingLogic? Logic => FindProxy<CityBuildingProxy>()?.GetBuildObjByID(index)?.Get<CityBuildingLogic>();

    public void Show(BuildWorkInfo work, SceneObject target)
    {
        if (m_bar is { bDispose: false } && m_bar.targetObj.Exists())
        {
            FillBar(m_bar.SetData(work));
            return;
        }

        Close();
        m_bar = HUDUI.Register(UI_Tip_BuildingBarView.VIEW_NAME, typeof(UI_Tip_BuildingBarView), HUDLayer.city_low, target)
            .SetCameraLodDist(0, HUDUI.CityDxf).SetScaleAutoAnchor(true).SetPosOffset(s_barOffset).SetData(work)
            .SetInitCallback(FillBar).Show();
        AddScaffold(target);
    }

    public void Close()
    {
        m_bar?.Close();
        RemoveScaffold();
    }

    /// <summary>It stays hidden while the camera is too far out.</summary>
    public void ShowScaffold(bool isShown)
    {
        if (m_scaffold.OrNull() is not { } scaffold)
            return;

        scaffold.SetActive(isShown && WorldMainCamera.Instance?.getCurrentCameraDxf() <= RS.StagingShowDxf);
        if (!isShown)
            scaffold.Get<Animator>()?.Enabled = false;
    }

    public void RemoveScaffold()
    {
        if (m_scaffold.Exists())
        {
            Logic?.RemoveOtherSpriteMasks();
            CoreUtils.assetService?.Destroy(m_scaffold);
        }

        (m_scaffold, m_scaffoldRequest) = (null, null);
    }

    private void FillBar(HUDUI hud)
    {
        if (hud.gameView is not UI_Tip_BuildingBarView bar)
            return;

        bar.m_lbl_name_LanguageText.SetVisible(false);
        bar.m_img_researchBg_PolygonImage.SetVisible(false);
        ClientUtils.LoadSprite(bar.m_img_icon_PolygonImage, City.GetBuildingInfoByindex(index)?.level > 0 ? UpgradeIcon : ConstructionIcon);
        ((BuildWorkInfo)hud.data!).Follow(bar.m_pb_rogressBar_GameSlider, bar.m_lbl_time_LanguageText, () =>
        {
            // A bar that is fading out still counts, and must not close its successor.
            if (hud == m_bar)
                Close();
        });
    }

    private void AddScaffold(SceneObject target)
    {
        if (City.GetBuildingInfoByindex(index) is not { } building || City.GetStagingByType(building.type) is not (not "" and var asset))
            return;

        var request = m_scaffoldRequest = new object();
        CoreUtils.assetService.Instantiate(asset, scaffold =>
        {
            if (request == m_scaffoldRequest && target.Exists())
                Attach(scaffold, BuildingRules.TakesCells(building.type) ? target : target.Parent!);
            else
                CoreUtils.assetService.Destroy(scaffold);
        });
    }

    /// <summary>It is drawn as its building is now, which may be lifted or lit for the night, and follows it from then on.</summary>
    private void Join(MaskSprite sprite)
    {
        Logic?.SetMaskSprite(sprite);
        if (City.MyCityObjData is { } city)
            sprite.SetSpriteSortingOrder(city.CountSortingOrder());
        if (Logic?.FindBuildSprite() is { } building)
            sprite.SetMaterial(building.SharedMaterial, building.SortingOrder);
    }

    private void Attach(SceneObject scaffold, SceneObject parent)
    {
        m_scaffold = scaffold;
        scaffold.GetAllInChildren<MaskSprite>(includeInactive: true).ForEach(Join);
        scaffold.SetParent(parent, false);
        (scaffold.LocalPosition, scaffold.LocalRotation, scaffold.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        ShowScaffold(true);
        scaffold.Get<Animator>()?.Enabled = true;
    }
}
