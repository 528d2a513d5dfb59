// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

public sealed partial class CreateCharMediator
{
    static partial void SendClick(int operation) => Facade.SendSproto(new SprotoType.Role_CreateClick.request { operateId = operation });
}
