using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>Lines for whoever debugs the map's entities. They are errors, so that every filter lets them through.</summary>
public static class BCToOCUtil
{
    static BCToOCUtil() => GameLoop.Resetting += () => IsPrintBattleLog = false;

    /// <summary>Makes each march trace how it finds its status.</summary>
    public static bool IsPrintBattleLog;

    public static void PrintLog(string text) => Log.Error($"{text}, t:{(float)Time.RealNow}");

    /// <summary>Dumps the components up to the march dots.</summary>
    public static void LogSyncEntityProp(SyncEntityData entity)
    {
        PrintLog($"LogSyncEntityProp ===========start =========== id: {entity.EntityId}, type : {entity.EntityType}");
        foreach (var component in entity.Data)
        {
            if (component.Type <= (uint)EntityPropertyType.KEntityPropertyTypeMarchDot && EntityComponents.Of(component.Type) is { } kind)
                PrintLog($"id : {entity.EntityId}prop {component.Type} data = {kind.Parser.ParseFrom(component.Content)}");
        }

        PrintLog($"LogSyncEntityProp ===========end =========== id: {entity.EntityId}");
    }

    /// <summary>For developers only. The lines of one frame share a colour.</summary>
    public static void PrintBattleState(long status, long objectId)
    {
        if (!GameSettings.Current.DeveloperMode)
            return;

        var line = $"{objectId}\tPrintBattleState: ChangeState:{TroopHelp.GetTroopState(status)} {HotfixUtil.ArmyStatusToString(status)}";
        var tone = unchecked((int)(Time.Frame % 255) * 12_354_687);
        CoreUtils.logService.Error(line, Color.TryParse($"#{tone:X}", out var color) ? color : Color.White);
    }

    public static T OnConvertSvrData<T>(ByteString content) where T : IMessage, new() => LandObjUtil.OnConvertSvrData<T>(content);
}
