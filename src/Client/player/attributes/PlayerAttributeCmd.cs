/*
 * Translates game notifications into updates of PlayerAttributeProxy, which holds the sums. Each
 * case matches the notification's name and, where the shape matters, the type of its body; a pair
 * that matches no case changes nothing. The proxy replaces an item's old share with the new one,
 * so the same notification can arrive twice without counting twice.
 */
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
            case (nameof(CmdConstant.CityBuildinginfoChange) or nameof(CmdConstant.CityBuildinginfoFirst), IEnumerable<CityBuildingInfo> buildings):
                // An unconfirmed building is passed as level 0, whatever its own level. Buildings
                // that the body leaves out keep their share.
                foreach (var building in buildings)
                    attributes.UpdateCityBuildInfo(building.buildingIndex, (long)building.type, building.IsConfirmed ? building.level : 0);
                break;
            case (nameof(CmdConstant.AllianceTechUpdate), AllianceTechParam change):
                attributes.UpdateGuildTechInfo(change.info.type, change.info.level);
                break;
            case (nameof(CmdConstant.AllianceTechUpdate), Dictionary<int, AllianceTechnologyInfo> all):
                // This body is the whole list, so the source is emptied first; otherwise a
                // technology no longer in it would keep its bonus.
                attributes.Clear(EnumSourceAttr.AliStudy);
                foreach (var study in all.Values)
                    attributes.UpdateGuildTechInfo(study.type, study.level);
                break;
            case (nameof(CmdConstant.technologyChange), _):
                attributes.UpdateTechInfo();
                break;
            case (nameof(CmdConstant.VipLevelUP), _):
                attributes.UpdateVip(notification.BodyAs<long>());
                break;
            case (nameof(CmdConstant.UpdatePlayerCountry), _):
                attributes.UpdateCivilization(notification.BodyAs<int>());
                break;
            // Both sources that depend on the alliance are emptied; the player's own research
            // stays.
            case (nameof(CmdConstant.AllianceEixtEx), _):
                attributes.Clear(EnumSourceAttr.AliStudy);
                attributes.Clear(EnumSourceAttr.HolylandBuff);

                // Who builds more slowly pays more for not waiting, and open windows name that price.
                FindProxy<CurrencyProxy>()?.UpdateCurrency();
                break;
        }
    }
}
