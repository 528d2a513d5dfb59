using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The machine and its desktop. Without a visible window nothing here reaches out: the clipboard is private, the browser shut.
/// </summary>
public static unsafe class Device
{
    private const int UnknownLanguage = 42;
    private const int SimplifiedChinese = 40;
    private const int TraditionalChinese = 41;

    // The place in this list is the language's number.
    private static readonly string[] s_languages =
        "af ar eu be bg ca zh cs da nl en et fo fi fr de el he hu is id it ja ko lv lt no pl pt ro ru sr sk sl es sv th tr uk vi".Split(' ');

    private static string s_clipboard = "";

    static Device() => GameLoop.Resetting += () => s_clipboard = "";

    /// <summary>Raised for each address that is handed to the browser, or would be if there were a desktop.</summary>
    public static event Action<string>? UrlOpened;

    /// <summary>Raised for each message box, toast and notification, with its text.</summary>
    public static event Action<string>? MessageShown;

    public static string Name => Environment.MachineName;

    public static string Model => $"Desktop {RuntimeInformation.OSArchitecture}";

    public static string SystemName => RuntimeInformation.OSDescription;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Whether any interface is up. Loopback counts, because a server on this machine is enough to play.</summary>
    public static bool IsNetworkReachable =>
        NetworkInterface.GetAllNetworkInterfaces().Any(link => link.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown);

    /// <summary>The number of the user's language: 1 Arabic, 10 English, 15 German, 40 and 41 Chinese, 42 unknown, and so on.</summary>
    public static int Language => LanguageNumber(Locale.Language, Locale.Country);

    /// <summary>The two letters of the user's country; empty if the system does not tell.</summary>
    public static string Country => Locale.Country ?? "";

    public static string Clipboard
    {
        get => HasDesktop ? SDL_GetClipboardText() ?? "" : s_clipboard;
        set
        {
            s_clipboard = value;
            if (HasDesktop)
                SDL_SetClipboardText(value);
        }
    }

    private static (string? Language, string? Country) Locale
    {
        get
        {
            if (!HasDesktop)
                return default;

            // Of the variables that can name it, the first that is set counts, and SDL reads only the last.
            string[] variables = ["LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"];
            if (variables.Select(Environment.GetEnvironmentVariable).FirstOrDefault(name => !string.IsNullOrEmpty(name)) is { } locale)
                SDL_SetEnvironmentVariable(SDL_GetEnvironment(), variables[^1], locale, true);
            using var locales = SDL_GetPreferredLocales();
            return locales is { Count: > 0 } ? (PtrToStringUTF8(locales[0].language), PtrToStringUTF8(locales[0].country)) : default;
        }
    }

    private static bool HasDesktop => Window.Current is { IsOffscreen: false };

    public static bool IsWebAddress(string? url) => Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    /// <summary>Opens an http or https address in the user's browser; anything else is refused and logged.</summary>
    public static bool OpenUrl(string? url)
    {
        if (!IsWebAddress(url))
        {
            Log.Warning("An address that is neither http nor https was not opened.");
            return false;
        }

        var address = new Uri(url!).AbsoluteUri;
        UrlOpened?.Invoke(address);
        return !HasDesktop || SDL_OpenURL(address);
    }

    /// <summary>Shows the desktop's own box and waits for it.</summary>
    /// <returns>The index of the chosen button; 0 without a desktop.</returns>
    public static int ShowMessageBox(string title, string message, params string[] buttons)
    {
        MessageShown?.Invoke(message);

        // Also with a desktop, which may be unable to show the box.
        Log.Print($"{title}: {message}");
        return HasDesktop ? Window.Current!.ShowMessageBox(title, message, buttons.Length > 0 ? buttons : ["OK"]) : 0;
    }

    /// <summary>Shows a short text in the window's title for some seconds.</summary>
    public static void ShowToast(string text)
    {
        MessageShown?.Invoke(text);
        Window.Current?.ShowInTitle(text, 4);
    }

    /// <summary>Like a toast, but it stays longer and the window asks for attention in the task bar.</summary>
    public static void Notify(string text)
    {
        MessageShown?.Invoke(text);
        Window.Current?.ShowInTitle(text, 30);
        Window.Current?.AskForAttention();
    }

    internal static int LanguageNumber(string? language, string? country) => language switch
    {
        "zh" => country is "TW" or "HK" or "MO" or "Hant" ? TraditionalChinese : SimplifiedChinese,
        "nb" or "nn" => LanguageNumber("no", country),
        "hr" or "bs" => LanguageNumber("sr", country),
        _ => Array.IndexOf(s_languages, language) is >= 0 and var number ? number : UnknownLanguage,
    };
}
