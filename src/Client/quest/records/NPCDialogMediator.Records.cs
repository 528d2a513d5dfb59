// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

public sealed partial class NPCDialogMediator
{
    static partial void Report(int lineId) => Facade.SendSproto(new SprotoType.Role_GuideDialog.request { plotId = lineId });
}
