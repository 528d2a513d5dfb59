/*
 * Turns a tap into collecting: the building's type and state pick an action, or null when nothing
 * is ready, and a chosen action runs at once. Both selection classes ask here when a tap reaches a
 * building not yet selected, and select it only on false. No state is kept; readiness is asked
 * anew at each tap.
 */
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>What a tap on a building collects before it would open the menu.</summary>
internal static class BuildingOffers
{
    /// <summary>Collects, despite its name. True if the building had something ready, and the tap is used up.</summary>
    public static bool IsSpecialProcess(CityBuildingInfo building)
    {
        // The ranges go by the enum's numeric order, so a type inserted between their ends would
        // join them.
        var collect = building.type switch
        {
            >= Farm and <= SilverMine when Global<GlobalResourceMediator>().OffersHarvest(building) =>
                () => Global<GlobalResourceMediator>().OnHarvestRss(building.type),
            Smithy when Proxy<PlayerProxy>().HasCompleteProduceItems() =>
                () => Global<ItemCollectGlobalMediator>().GetItemByBuildIndex(building.buildingIndex),
            >= Barracks and <= SiegeWorkshop => Trained(building.buildingIndex),
            Academy => Research(),
            Hospital => Healed(building),
            AllianceCenter when Proxy<AllianceProxy>().Helps.canHelpOhter() => Proxy<AllianceProxy>().SendHelpGuildMembers,
            _ => null,
        };
        // True means that an action was chosen, not that it succeeded.
        collect?.Invoke();
        return collect != null;
    }

    private static Action? Trained(long index) => Proxy<CityBuildingProxy>().GetTrainStatus(index) == SoldierTrainStatus.Finished
        ? () => Global<ArmyTrainStatusGlobalMediator>().OnClickGet(index)
        : null;

    /// <summary>
    /// A null record, a type below 1 or an EndTime above 0 fails the pattern.
    /// </summary>
    private static Action? Research() => Proxy<ResearchProxy>().GetCrrTechnologying() is { technologyType: >= 1, EndTime: <= 0 } done
        ? () => Notify(CmdConstant.GetBuildResources, done.technologyType)
        : null;

    /// <summary>
    /// During an upgrade the tap selects the hospital, even if healing has finished.
    /// </summary>
    private static Action? Healed(CityBuildingInfo hospital) =>
        !Proxy<CityBuildingProxy>().IsUpgrading(hospital.buildingIndex)
        && Proxy<HospitalProxy>().GetHospitalStatus() == EnumHospitalStatus.Finished
            ? Global<HospitalStatusGlobalMediator>().OnClickGet
            : null;
}
