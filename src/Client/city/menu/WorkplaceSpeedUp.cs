using Protomsg;

namespace Client;

/// <summary>Opens the speed-up window for what a building itself is busy with: training, research or healing.</summary>
public static class WorkplaceSpeedUp
{
    private const int CancelTrainingTitle = 192030, CancelTrainingText = 192031, ConfirmText = 192009, CancelText = 192010;

    private static readonly string[] s_hospitalIcons = ["ui_common[icon_com_hospital_1]", "ui_common[icon_com_hospital_2]"];

    /// <summary>Does nothing if that work is over.</summary>
    public static void Open(CityBuildingInfo building)
    {
        var work = building.type switch
        {
            EnumCityBuildingType.Academy => Research(),
            EnumCityBuildingType.Hospital => Healing(),
            _ => Training(building.buildingIndex),
        };
        if (work != null)
            Notify(CmdConstant.SpeedUp, work);
    }

    private static SpeedUpData? Training(long index)
    {
        if (Proxy<TrainProxy>().GetTrainInfo(index) is not { } batch || batch.EndTime <= ServerNow)
            return null;

        var troop = Data.Get<TroopDefine>((int)batch.ArmyId);
        return new()
        {
            type = EnumSpeedUpType.train,
            trainQueue = batch,
            iconRes = troop.icon,
            cancelCallback = () => AskToCancel(batch, troop),
        };
    }

    private static SpeedUpData? Research()
    {
        var academy = Proxy<ResearchProxy>();
        if (academy.GetCrrTechnologying() is not { } study || study.EndTime <= ServerNow)
            return null;

        var icon = academy.GetTechnologyList(study.technologyType)?.FirstOrDefault()?.icon;
        return new() { type = EnumSpeedUpType.research, researchQueue = study, iconRes = icon ?? "" };
    }

    private static SpeedUpData? Healing()
    {
        var player = Proxy<PlayerProxy>();
        var mark = Data.Find<ChooseInfluenceDefine>((int)player.GetCivilization())?.hospitalMark ?? -1;
        return player.GetTreatmentQueue() is var treatment && treatment.endTime > ServerNow
            ? new() { type = EnumSpeedUpType.heal, treatmentQueue = treatment, iconRes = s_hospitalIcons.ElementAtOrDefault(mark) ?? "" }
            : null;
    }

    private static void AskToCancel(TrainWorkInfo batch, TroopDefine troop) =>
        Alert.CreateAlert(Text(CancelTrainingText, Text(troop.name), Data.Config.trainingTerminate / 10), Text(CancelTrainingTitle))
            .SetRightButton(null, Text(CancelText)).SetLeftButton(() => Cancel(batch), Text(ConfirmText)).Show();

    private static void Cancel(TrainWorkInfo batch)
    {
        Proxy<TrainProxy>().EndTrain(batch.ArmyId);
        Notify(CmdConstant.CloseAddSpeed);
    }
}
