/*
 * Takes a gift code from an input field, posts it as a signed form to the address in the
 * platform's configuration, and shows the outcome as a tip. The button is enabled only while the
 * field holds more than blanks. OnCDKeyOK checks the address, builds the form and signs it last,
 * and OnAnswer reads the reply into CDKeyResponse.
 */
using System.Globalization;
using Engine.Typography;

namespace Client;

/// <summary>The answer of the gift-code service.</summary>
public sealed class CDKeyResponse
{
    /// <summary>
    /// Comes with a success too, then with the code 0. If it is null, OnAnswer takes the redeeming
    /// as failed.
    /// </summary>
    public Error? error { get; set; }

    /// <summary>The code 0 means that the gift code was redeemed.</summary>
    public sealed class Error
    {
        public int code { get; set; }

        public string message { get; set; } = "";
    }
}

/// <summary>Redeems a gift code, by a signed form to the platform's service and not over the game's link.</summary>
public sealed class UI_Win_GiftBagMediator(SceneObject go) : WindowMediator<UI_Win_GiftBagView>(go)
{
    private const int RedeemedText = 785024, FailedText = 1975022;
    private const string Channel = "32";

    private string Code => view.m_ipt_ipt_GameInput.text;

    protected override void BindUIData()
    {
        // The listener below runs only when the text changes, so the empty field needs its button
        // switched off here.
        view.m_UI_BlueSure.Enable(false);
        view.m_ipt_ipt_GameInput.TakeKeyboard();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_ipt_ipt_GameInput.onValueChanged.AddListener(text => view.m_UI_BlueSure.Enable(!string.IsNullOrWhiteSpace(text)));
        view.m_UI_BlueSure.OnClick(OnCDKeyOK);
    }

    private static void OnAnswer(string link, WebResponse response)
    {
        // Three cases end in the same tip: the request failed, its text gave no object, or the
        // object has no error part. The log falls back to a fixed sentence when the response
        // itself reports no error.
        if ((response.IsSuccess ? SdkJson.Read<CDKeyResponse>(response.Text)?.error : null) is not { } outcome)
        {
            Log.Info($"request {link} failed {response.Error ?? "The answer cannot be read."}");
            Tip.CreateTip(FailedText).Show();
            return;
        }

        Log.Info($"request {link} success {response.Text} {outcome.code}");
        // The message comes from the service, and escaping it makes the tip show any markup in it
        // as plain text.
        Tip.CreateTip(outcome.code == 0 ? Text(RedeemedText) : RichText.Escape(outcome.message)).Show();
    }

    private void OnCDKeyOK()
    {
        if (string.IsNullOrWhiteSpace(Code))
            return;

        // A code is worth something to whoever reads it on the way.
        var link = TessivSDK.appConfig?.getServerConfig()?.pageLink?.cdkey;
        // A missing link fails TryCreate and ends here as well. An https address passes; plain
        // http passes only for a loopback host, where the code does not leave the device.
        if (!Uri.TryCreate(link, UriKind.Absolute, out var address)
            || address is not ({ Scheme: "https" } or { Scheme: "http", IsLoopback: true }))
        {
            Tip.CreateTip(StorePurchases.NotHereText).Show();
            return;
        }

        // The fields keep the order in which they are added. Numbers are written in the invariant
        // culture, so the device's language cannot change the text that is signed and sent.
        var form = new OrderedDictionary<string, string>
        {
            ["cmd"] = GiftCodeForm.Command,
            ["tessivid"] = TessivSession.currentSession?.getTessivId() ?? "",
            ["game_id"] = TessivSDK.shareInstance().getGameId(),
            ["mp_id"] = Channel,
            ["code"] = Code,
            ["server_id"] = Proxy<PlayerProxy>().KingdomId.ToString(CultureInfo.InvariantCulture),
            ["timestamp"] = ServerNow.ToString(CultureInfo.InvariantCulture),
        };
        // The signature is worked out from the form as it stands, so a field added or changed
        // after this line would not be covered by it.
        form[GiftCodeForm.SignField] = GiftCodeForm.Signature(form, GameSettings.Current.GiftCodeKey);
        WebRequest.Post(link, form).Send(response => OnAnswer(link, response));
    }
}
