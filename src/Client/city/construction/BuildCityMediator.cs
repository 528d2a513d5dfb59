using static Client.CityShortcuts;
using static Tables.EnumBuildingGroupType;

namespace Client;

/// <summary>The build menu: the types of building in three groups. Choosing one hands it to the city to be placed.</summary>
public sealed class BuildCityMediator(SceneObject go) : WindowMediator<BuildCityView>(go)
{
    private const int LackOfItemText = 200010, FingerFromAbove = 6;
    private const double EntranceStep = 0.05, CardComes = 0.15;

    /// <summary>On the building's picture, in shares of its card.</summary>
    private static readonly Vector2 s_fingerPlace = new(0.5f, 0.5f);

    private static readonly EnumBuildingGroupType[] s_tabs = [Economic, Military, Decorative];

    private ILookup<EnumBuildingGroupType, (CityBuildingDefine Row, string Picture)> m_offers = null!;
    private List<(CityBuildingDefine Row, string Picture)> m_curBuildList = [];
    private Dictionary<string, SceneObject>? m_assetDic;

    /// <summary>The group or the type that the caller wants to see; 0 for none.</summary>
    private EnumBuildingGroupType m_buildingGroupType;

    private int m_buildingtype;

    /// <summary>The group that the player has chosen while the pictures were loading.</summary>
    private EnumBuildingGroupType? m_tappedGroup;

    /// <summary>The finger goes with the window.</summary>
    private bool m_isPointing;

    private ListView List => view.m_sv_list_view_ListView;

    public override void WinClose()
    {
        if (m_isPointing)
            UI.s_fingerInfo.Close();
    }

    protected override void Listen() =>
        On([CmdConstant.CityBuildinginfoChange, CmdConstant.CreateBuildingReply, CmdConstant.UpdateCurrency], Refresh);

    protected override void InitData()
    {
        (m_buildingGroupType, m_buildingtype) = view.data switch
        {
            FunctionJumpData jump => ((EnumBuildingGroupType)jump.OpenUiConfig.UIType, 0),
            GOScrptGuide guide => (guide.buildingGroupkType, guide.param1),
            _ => (NON, OpenData(0)),
        };
        m_offers = (
            from row in Data.All<CityBuildingDefine>()
            where s_tabs.Contains((EnumBuildingGroupType)row.@group)
            let picture = City.GetImgIdByType((EnumCityBuildingType)row.id)
            where picture != ""
            orderby City.GetBuildCityType((EnumCityBuildingType)row.id), row.id
            select (row, picture)).ToLookup(offer => (EnumBuildingGroupType)offer.row.@group);
        ReturnToCity();
    }

    protected override void BindUIData()
    {
        var pictures = s_tabs.SelectMany(group => m_offers[group]).Select(offer => offer.Picture).Distinct();
        ClientUtils.PreLoadRes(List.Object, [.. pictures, .. List.ItemPrefabDataList], OnLoaded);

        ShowCounts();
        view.m_UI_Item_BuildCityBtn3.m_UI_Common_Redpoint.HideRedPoint();
        view.m_UI_Item_BuildCityBtn3.SetVisible(m_offers[Decorative].Any());
    }

    protected override void BindUIEvent()
    {
        view.m_pl_toggleGroup_GameToggleGroup.CreateGroup(0, isToggle: true);
        view.m_pl_toggleGroup_GameToggleGroup.AddListener(tab =>
        {
            m_tappedGroup = s_tabs[tab];
            ShowGroup(s_tabs[tab]);
            foreach (var item in List.itemList.Where(item => item.HasGameObject()))
                item.go.ViewAs<ItemBuildView>().m_pl_rect_Animator.Play("Rest");
        });
        view.m_btn_close_GameButton.OnClick(Close);
    }

    /// <summary>The cards keep their order while the menu is open.</summary>
    private void Refresh()
    {
        ShowCounts();
        if (m_assetDic != null)
            List.ForceRefresh();
    }

    private void ShowCounts()
    {
        var (economic, military) = City.CountBuildableBuild();
        view.m_UI_Item_BuildCityBtn1.m_UI_Common_Redpoint.ShowRedPoint(economic);
        view.m_UI_Item_BuildCityBtn2.m_UI_Common_Redpoint.ShowRedPoint(military);
    }

    private static void ReturnToCity()
    {
        if (WorldMainCamera.Instance is not { } camera || camera.getCurrentCameraDxf() <= camera.getCameraDxf("city_bound"))
            return;

        Notify(CmdConstant.CancelCameraFollow);
        if (!camera.IsAutoMoving())
            Notify(CmdConstant.EnterCity);
    }

    /// <summary>
    /// A caller that names either a type or a group gets a finger on that card, or on the group's first, unless the player has gone
    /// elsewhere.
    /// </summary>
    private void OnLoaded(Dictionary<string, SceneObject> assets)
    {
        m_assetDic = assets;
        List.SetInitData(assets, new ListView.FuncTab { ItemEnter = ItemEnter });
        var asked = m_buildingGroupType != NON ? m_buildingGroupType
            : (EnumBuildingGroupType?)Data.Find<CityBuildingDefine>(m_buildingtype)?.group ?? Economic;
        var group = m_tappedGroup ?? asked;
        var isPointed = group == asked && (m_buildingtype != 0) != (m_buildingGroupType != NON);
        view.m_pl_toggleGroup_GameToggleGroup.CreateGroup(Array.IndexOf(s_tabs, group), isToggle: true);
        ShowGroup(group);

        var focus = isPointed && m_buildingtype != 0 ? m_curBuildList.FindIndex(offer => offer.Row.id == m_buildingtype) : 0;
        if (focus < 0)
            return;

        if (isPointed)
            PointAt(focus);
        ShowItem(focus);
    }

    private void ShowGroup(EnumBuildingGroupType group)
    {
        m_curBuildList = [.. m_offers[group]];
        if (m_assetDic != null)
            List.RefreshAndRestPos(m_curBuildList.Count);
    }

    /// <summary>Once the card has come.</summary>
    private void PointAt(int index)
    {
        var dealt = m_curBuildList;
        List.ScrollList2IdxCenter(index, autoScroll: false);
        After(CardComes, () =>
        {
            if (dealt != m_curBuildList || List.GetItemByIndex(index)?.go.OrNull() is not { } card)
                return;

            m_isPointing = true;
            UIHelper.ShowFinger(new FingerTargetParam
            {
                AreaTarget = card, ArrowDirection = FingerFromAbove, FingerPlace = s_fingerPlace,
            });
        });
    }

    /// <summary>The cards come in one after another; with a focus further on, only that one does. Another group ends that.</summary>
    private void ShowItem(int focus)
    {
        var dealt = m_curBuildList;
        foreach (var (place, item) in List.itemList.Where(item => item.HasGameObject() && (focus == 0 || item.index == focus)).Index())
        {
            var card = item.go.ViewAs<ItemBuildView>().m_pl_rect_Animator;
            card.Play("Wait");
            After(EntranceStep * (place + 1), () => card.OrNull()?.Play(dealt == m_curBuildList ? "Show" : "Rest"));
        }
    }

    private void ItemEnter(ListView.ListItem item)
    {
        var (row, picture) = m_curBuildList[item.index];
        item.go.ViewAs<ItemBuildView>().Show(row, picture, m_assetDic!.GetValueOrDefault(picture), () => Choose(row));
    }

    /// <summary>Resources play no part yet: they are asked for when the place is confirmed.</summary>
    private void Choose(CityBuildingDefine row)
    {
        Close();
        var type = (EnumCityBuildingType)row.id;
        var cost = City.GetBuildingLevelData(City.BuildingLevelDataBylevel(type, 1));
        if (City.IsCountLimitMax(type))
            Log.Warning("最大创建数量");
        else if (!BuildingCosts.HasItem(cost))
            Tip.CreateTip(LackOfItemText, LanguageUtils.getTextFormat(Data.Get<ItemDefine>(cost.itemType1).name)).Show();
        else
            Notify(CmdConstant.CreateTempBuild, row);
    }
}
