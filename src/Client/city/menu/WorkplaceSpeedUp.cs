/*
 * Builds the data for the speed-up window from whatever a building is working on and sends it out
 * as a SpeedUp notification. Open picks a builder by building type, and each builder returns null
 * when no work runs past ServerNow, in which case nothing is sent. Training data also carries a
 * callback that leads through the confirmation in AskToCancel to Cancel.
 */
using Protomsg;

namespace Client;

/// <summary>Opens the speed-up window for what a building itself is busy with: training, research or healing.</summary>
public static class WorkplaceSpeedUp
{
    private const int CancelTrainingTitle = 192030, CancelTrainingText = 192031, ConfirmText = 192009, CancelText = 192010;

    /// <summary>Does nothing if that work is over.</summary>
    public static void Open(CityBuildingInfo building)
    {
        // Types other than the academy and the hospital are looked up as training queues by their
        // building index.
        var work = building.type switch
        {
            EnumCityBuildingType.Academy => Research(),
            EnumCityBuildingType.Hospital => Healing(),
            _ => Training(building.buildingIndex),
        };
        if (work != null)
            Notify(CmdConstant.SpeedUp, work);
    }

    /// <summary>For the city's first building of a type.</summary>
    public static void Open(EnumCityBuildingType type)
    {
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByType(type) is { } building)
            Open(building);
    }

    public static void AskToCancel(TrainWorkInfo batch)
    {
        var name = Text(Data.Get<TroopDefine>((int)batch.ArmyId).name);
        // The text takes the troop's name and a tenth of trainingTerminate. The batch is ended
        // from the left button; the right one has no action.
        Alert.CreateAlert(Text(CancelTrainingText, name, Data.Config.trainingTerminate / 10), Text(CancelTrainingTitle))
            .SetRightButton(null, Text(CancelText)).SetLeftButton(() => Cancel(batch), Text(ConfirmText))
            .SetDestructive().Show();
    }

    private static SpeedUpData? Training(long index)
    {
        if (Proxy<TrainProxy>().GetTrainInfo(index) is not { } batch || batch.EndTime <= ServerNow)
            return null;

        var icon = SoldierProxy.GetArmyHeadIcon((int)batch.ArmyId);
        return new() { type = EnumSpeedUpType.train, trainQueue = batch, iconRes = icon, cancelCallback = () => AskToCancel(batch) };
    }

    private static SpeedUpData? Research()
    {
        var academy = Proxy<ResearchProxy>();
        // Work that ends exactly at ServerNow already counts as over.
        if (academy.GetCrrTechnologying() is not { } study || study.EndTime <= ServerNow)
            return null;

        // The icon comes from the technology's first level, whatever level is being studied.
        var icon = academy.GetTechnologyByLevel(study.technologyType, 1) is { } technology ? academy.LooksOf(technology).Icon : "";
        return new() { type = EnumSpeedUpType.research, researchQueue = study, iconRes = icon };
    }

    private static SpeedUpData? Healing() => Proxy<PlayerProxy>().GetTreatmentQueue() is var treatment && treatment.endTime > ServerNow
        ? new() { type = EnumSpeedUpType.heal, treatmentQueue = treatment, iconRes = RS.HospitalMarkFrame[HospitalProxy.Mark] }
        : null;

    private static void Cancel(TrainWorkInfo batch)
    {
        // The batch is ended by its army id, not by building index, and then the window is told to
        // close.
        Proxy<TrainProxy>().EndTrain(batch.ArmyId);
        Notify(CmdConstant.CloseAddSpeed);
    }
}
