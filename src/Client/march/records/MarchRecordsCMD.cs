// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;
using static Client.CmdConstant;

namespace Client;

/// <summary>Hears for the marches what the record schema brings, so that no live class has to.</summary>
public sealed class MarchRecordsCMD : GameCmd
{
    /// <summary>
    /// Read anew at each use; its handlers are nullable, so a change that arrives before they are
    /// set is dropped by the ?. calls.
    /// </summary>
    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    public override void Execute(Notification notification)
    {
        // A case needs both the name and the expected type of body. A known name with another
        // body, such as a HUD update whose record has no gameobject or an army list without
        // armyInfo, therefore ends in the default branch and is reported there.
        switch (notification.Name, notification.Body)
        {
            case (nameof(MapObjectChange), List<MapObjectChangeData> changes):
                // The whole batch is applied before MapChanges shows it and the directions are
                // renewed, so these steps don't run on a half-applied list.
                changes.ForEach(Apply);
                MapChanges.Show(changes);
                Map.TroopMgr?.UpdateArmyDir();
                break;
            case (nameof(MapObjectHUDUpdate), MapObjectInfoEntity record) when record.gameobject.OrNull() is { } building:
                (FindMediator<TroopHUDMediator>()?.PanelOf(record.objectId) as MapBuildingFightHudView)?.UpdateHudTargetObj(building);
                break;
            case (nameof(MapCreateRuneGatherHud), long id):
                RuneCollectHudView.Show(id);
                break;
            case (nameof(MapRemoveRuneGatherHud) or nameof(MapRemoveTroopHud), long id):
                RuneCollectHudView.Remove(id);
                break;
            case (nameof(FightUpdateMonsteAttackDir), long id):
                RecordFacing.TurnMonster(id);
                break;
            case (nameof(FightUpdateTroopAttackDir), long id):
                RecordFacing.TurnTroop(id);
                break;
            case (nameof(AllianceJoinUpdate), _):
                // The colour of a stub line depends on the player's own alliance, so joining one
                // means that drawn lines must be recoloured.
                Map.UpdateDataMgr?.UpdateTroopData().UpdateAOITroopLinesColor();
                break;
            case (Guild_ModifyGuildInfo.TagName, _):
                Notify(MapUpdateGuildAddName);
                break;
            case (Army_ArmyList.TagName, Army_ArmyList.request { armyInfo: { } armies }):
                FindProxy<TroopProxy>()?.UpdateArmyInfo(armies);
                break;
            default:
                MarchRecordErrors.Show(notification);
                break;
        }
    }

    private static void Apply(MapObjectChangeData change)
    {
        if (change.MapObjectInfo is not { } info)
            return;

        // An objectType of 0 or less marks a record of changes, 1 or more a whole record. Both
        // handler methods check the same boundary again, so it has to be moved in all three
        // places.
        if (info.objectType < 1)
            Map.UpdateMapDataHandler?.UpdateMapData(info);
        else
            Map.UpdateMapDataHandler?.InitMapData(info);
    }
}
