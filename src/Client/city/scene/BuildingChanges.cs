/*
 * Carries news of changed, started, finished, levelled and removed buildings into models, boards,
 * people, effects and sound. OnChanged creates missing models; OnStart and OnLevelUp need one and
 * stop early without it. The handlers also release or end a placement in hand when the news has
 * overtaken it.
 */
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>What the news of the player's buildings changes in the scene.</summary>
internal sealed class BuildingChanges(
    BuildingFocus focus, BuildingModels models, BuildingSelection selection, NewBuildingPlacement placement)
{
    private readonly BuildingLevelLabels m_levelLabels = new();

    public static void ShowAgain(long index)
    {
        if (View.IsInCity())
            City.GetBuildObjByID(index)?.SetActive(true);
    }

    /// <summary>Also makes the models of buildings that the player has not placed: gifts, and what a refusal brings back.</summary>
    public void OnChanged(List<CityBuildingInfo> changed)
    {
        if (CityRoot == null)
            return;

        // Must precede the loop, where IsLifted decides which models may be put on their cells.
        if (focus.IsOutdated)
            placement.LetGo();
        foreach (var building in changed.Where(building => building.IsConfirmed))
        {
            // A nonzero LoadingIndex means a load is under way; without this test, further news
            // would start a second one.
            if (building.sceneObject == null && building.LoadingIndex == 0)
                models.Create(building);
            // A lifted building stays where the player holds it and does not snap back to its
            // recorded cell.
            if (!focus.IsLifted(building))
                models.Place(building);
        }

        models.Refresh();
        CityPeople.Own?.WorkAssignAfterBuildInfoChange(changed);
    }

    public void OnDone()
    {
        models.RefreshBoards();
        if (City.MyCityObjData is { fireState: FireState.FIRED })
            CityFires.SetFireState();
    }

    public void OnStart(long index)
    {
        // Stands before the lookups so that the placement ends even when the model is missing.
        placement.EndAccepted();
        if (City.GetBuildingInfoByindex(index) is not { } building || City.GetBuildObjByID(index) is not { } model)
            return;

        selection.ShowMenu(building);
        CityEffects.AddEffect(CityEffects.Dust, model.Position);
        models.Refresh();
        if (CityBuildingProxy.IsTranBuild(building.type))
            CityPeople.Own?.CreateTrainSoldiers();
    }

    public void OnLevelUp(long index)
    {
        if (CityRoot == null || City.GetBuildingInfoByindex(index) is not { } building)
            return;

        if (focus.IsOutdated)
            placement.LetGo();

        // A new age has a show of its own, and a model that is still loading has nothing to celebrate on.
        if ((building.type == TownCenter && City.NewAgeByLevel(building.level)) || building.LoadingIndex != 0)
            return;

        models.RefreshBoards();
        if (City.GetBuildObjByID(index) is not { } model)
        {
            Log.Error($"建筑找不到 BuildingIndex:{index}");
            return;
        }

        var anchor = BuildingAnchor.Of(index)!;
        // A type that takes no cells carries its label on the anchor, not on the model.
        m_levelLabels.Show(BuildingRules.TakesCells(building.type) ? model : anchor, building.level);
        model.Get<CityBuildingLogic>()?.PlayBuildingLvUpAnim();
        CityEffects.AddEffect(CityEffects.LevelUp, (model.FindDescendant("effect") ?? anchor).Position);
        AudioManager.Instance.Play3DSound(AudioEvent.BuildFinished, model);
    }

    public void OnRemoved(CityBuildingInfo building)
    {
        if (CityBuildingProxy.IsTranBuild(building.type))
            CityPeople.Own?.RemoveTrainSoldier(building.buildingIndex);
        // A new building still being placed is kept in hand when some other one is removed.
        // Letting go comes before the model is removed.
        if (focus.New == null)
            placement.LetGo();
        models.Remove(building);
    }
}
