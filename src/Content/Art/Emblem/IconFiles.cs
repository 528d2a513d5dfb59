using System.Buffers.Binary;
using System.Text;

namespace Content;

/// <summary>One icon in several sizes, as the systems store it. Both formats hold PNG files.</summary>
internal static class IconFiles
{
    private static readonly int[] s_windowsSides = [16, 20, 24, 32, 40, 48, 64, 256];

    private static readonly (string Kind, int Side)[] s_macKinds =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512)];

    /// <param name="pngOf">Makes the picture of that many pixels a side.</param>
    public static byte[] ForWindows(Func<int, byte[]> pngOf)
    {
        const short Icon = 1, Planes = 1, BitsOfPixel = 32;
        const int Head = 6, Entry = 16;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write((short)0);
        writer.Write(Icon);
        writer.Write((short)s_windowsSides.Length);

        var pictures = s_windowsSides.Select(pngOf).ToList();
        var start = Head + (Entry * pictures.Count);
        foreach (var (side, picture) in s_windowsSides.Zip(pictures))
        {
            // A byte each, in which 256 is 0; then the colours of a palette, which there is not, and a reserve.
            writer.Write([(byte)side, (byte)side, 0, 0]);
            writer.Write(Planes);
            writer.Write(BitsOfPixel);
            writer.Write(picture.Length);
            writer.Write(start);
            start += picture.Length;
        }

        pictures.ForEach(writer.Write);
        return file.ToArray();
    }

    /// <param name="pngOf">Makes the picture of that many pixels a side.</param>
    public static byte[] ForMac(Func<int, byte[]> pngOf)
    {
        var pictures = s_macKinds.SelectMany(kind => Block(kind.Kind, pngOf(kind.Side))).ToArray();
        return Block("icns", pictures);
    }

    private static byte[] Block(string kind, byte[] content)
    {
        var length = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(length, 2 * sizeof(int) + content.Length);
        return [.. Encoding.ASCII.GetBytes(kind), .. length, .. content];
    }
}
