using System.Globalization;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>The helpers of the scene side: time, angles, colours, cameras, lines and objects. The map lies in the x-z plane.</summary>
public static partial class Common
{
    // The separators of nested data strings; a higher level parts the larger units.
    public static readonly char[] DATA_DELIMITER_LEVEL_0 = ['\u0001'];
    public static readonly char[] DATA_DELIMITER_LEVEL_1 = ['\u0002'];
    public static readonly char[] DATA_DELIMITER_LEVEL_2 = ['\u0003'];
    public static readonly char[] DATA_DELIMITER_LEVEL_3 = ['\u0004'];
    public static readonly char[] DATA_DELIMITER_LEVEL_4 = ['\u0005'];

    /// <summary>The seconds left before the server's next one-second tick.</summary>
    public static float s_ticktick = 1;

    public static void Update()
    {
        s_ticktick -= Time.UnscaledDelta;
        if (s_ticktick < 0)
            s_ticktick += 1;
    }

    /// <param name="TickInterval">The time to the next tick, in milliseconds.</param>
    public static void SyncTickS(float TickInterval) => s_ticktick = TickInterval * 0.001f;

    /// <summary>Local wall-clock time since 1970: it differs from Unix time by the offset of the time zone.</summary>
    public static long currentTimeMillis() => (Time.Clock.GetLocalNow().Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;

    public static float RealtimeSinceStartup() => (float)Time.RealNow;

    public static float GetRealtimeSinceStartup() => RealtimeSinceStartup();

    public static float GetUnscaledDeltaTime() => Time.UnscaledDelta;

    /// <summary>The angle between the vectors, or its rest to 360 when the second has the smaller x.</summary>
    public static float GetAngle360(Vector3 from_, Vector3 to_) =>
        to_.X >= from_.X ? Vectors.Angle(from_, to_) : 360 - Vectors.Angle(from_, to_);

    public static float GetAngle360(Vector2 from_, Vector2 to_) => GetAngle360(from_.WithZ(), to_.WithZ());

    /// <summary>Sine first: 0 points along +y, and angles run clockwise.</summary>
    public static Vector2 RadianToVector2(float radian) => new(MathF.Sin(radian), MathF.Cos(radian));

    public static Vector2 DegreeToVector2(float degree) => RadianToVector2(degree * Mathf.DegreesToRadians);

    public static void UnpackVector2(Vector2 v, out float x, out float y) => (x, y) = (v.X, v.Y);

    public static void UnpackVector3(Vector3 v, out float x, out float y, out float z) => (x, y, z) = (v.X, v.Y, v.Z);

    public static void UnpackVector4(Vector4 v, out float x, out float y, out float z, out float w) => (x, y, z, w) = (v.X, v.Y, v.Z, v.W);

    /// <summary>The centre of the grid cell that holds the point. The cell number is cut toward zero.</summary>
    public static Vector2 GetCenterByPos(Vector2 pos, float tile_width) =>
        (Vector2.Truncate(pos / tile_width) * tile_width) + new Vector2(tile_width / 2);

    /// <summary>The left and bottom edges belong to the rectangle, the right and top ones do not.</summary>
    public static bool RectLeftBottomContains(Rect rect, Vector2 point) => rect.Contains(point);

    public static Color RGBAToColor(uint rgba) => Color.FromBytes((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);

    /// <summary>The number holds the bits as a signed 32-bit integer.</summary>
    public static Color RGBAToColor(double rgba) => RGBAToColor((uint)(int)rgba);

    public static Color RGBToColor(uint rgb) => RGBAToColor((rgb << 8) | 0xFF);

    public static Color RGBToColor(double rgb) => RGBToColor((uint)(int)rgb);

    public static void ColorToRGBA(Color color, ref int r, ref int g, ref int b, ref int a) =>
        (r, g, b, a) = ((int)(color.R * 255), (int)(color.G * 255), (int)(color.B * 255), (int)(color.A * 255));

    /// <summary>NaN for a text that is no number.</summary>
    public static double ToNumber(string? text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : double.NaN;

    public static bool IsNaN(double value) => double.IsNaN(value);

    public static bool IsNaN(float value) => float.IsNaN(value);

    /// <summary>Only null and false are false.</summary>
    public static bool CastLuaBool(object? b) => b is not (null or false);

    /// <summary>Deletes the sub-folders that are named by a resource number up to the current one.</summary>
    public static void RemovePreDlcFolder(string curresnum, string targetfolder)
    {
        if (curresnum.Length == 0 || targetfolder.Length == 0)
            return;

        var current = int.Parse(curresnum, CultureInfo.InvariantCulture);
        if (!Directory.Exists(targetfolder))
            return;

        foreach (var folder in new DirectoryInfo(targetfolder).GetDirectories())
        {
            if (NumberName().IsMatch(folder.Name) && current >= int.Parse(folder.Name, CultureInfo.InvariantCulture))
                folder.Delete(recursive: true);
        }
    }

    public static void PrintDictionary(IReadOnlyDictionary<int, int> dict)
    {
        foreach (var (key, value) in dict)
            Log.Error($"Key = {key}, Value = {value}");
    }

    [GeneratedRegex(@"^\d*[.]?\d*$")]
    private static partial Regex NumberName();
}
