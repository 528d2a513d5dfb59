namespace Client;

/// <summary>Tells the payment gateway which character on which server a purchase is for.</summary>
public sealed class TessivPaymentPayload(string characterId, int serverId)
    : TessivObject(SdkBridge.New("com.tessiv.sdk.payment.bean.TessivPaymentPayload", characterId, serverId))
{
    public void AddParam(string key, string value) => mObject.Call("setValue", key, value);
}
