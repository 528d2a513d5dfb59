namespace Client;

/// <summary>Keeps the sums of the bonuses in step with what they come from.</summary>
public sealed class PlayerAttributeCmd : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (FindProxy<PlayerAttributeProxy>() is not { } attributes)
            return;

        switch (notification.Name, notification.Body)
        {
            case (CmdConstant.CityBuildinginfoChange or CmdConstant.CityBuildinginfoFirst, IEnumerable<CityBuildingInfo> buildings):
                foreach (var building in buildings)
                    attributes.UpdateCityBuildInfo(building.buildingIndex, (long)building.type, building.IsConfirmed ? building.level : 0);
                break;
            case (CmdConstant.AllianceTechUpdate, AllianceTechParam change):
                attributes.UpdateGuildTechInfo(change.info.type, change.info.level);
                break;
            case (CmdConstant.AllianceTechUpdate, Dictionary<int, AllianceTechnologyInfo> all):
                attributes.Clear(EnumSourceAttr.AliStudy);
                foreach (var study in all.Values)
                    attributes.UpdateGuildTechInfo(study.type, study.level);
                break;
            case (CmdConstant.technologyChange, _):
                attributes.UpdateTechInfo();
                break;
            case (CmdConstant.VipLevelUP, _):
                attributes.UpdateVip(notification.BodyAs<long>());
                break;
            case (CmdConstant.UpdatePlayerCountry, _):
                attributes.UpdateCivilization(notification.BodyAs<int>());
                break;
            case (CmdConstant.AllianceEixtEx, _):
                attributes.Clear(EnumSourceAttr.AliStudy);
                attributes.Clear(EnumSourceAttr.HolylandBuff);
                break;
        }
    }
}
