namespace Client;

/// <summary>Small texts beside the mail cache. One that cannot be read counts as missing.</summary>
internal static class MailFile
{
    private const long LargestFile = 1 << 20;

    public static string? Read(string path)
    {
        try
        {
            return new FileInfo(path) is { Exists: true, Length: <= LargestFile } ? File.ReadAllText(path) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
            return null;
        }
    }

    /// <summary>An empty text deletes the file.</summary>
    public static void Write(string path, string? text)
    {
        try
        {
            if (!string.IsNullOrEmpty(text))
                Files.Write(path, text);
            else if (File.Exists(path))
                File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
        }
    }
}
