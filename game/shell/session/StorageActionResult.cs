namespace WrackleGame;

/// <summary>How a file operation ended.</summary>
public sealed record StorageActionResult(string Filename, bool Succes, byte[]? Data, Exception? Error = null)
{
    public string GetDataAsNoneEncodedString() => NoEncoding.GetString(Data ?? []);
}
