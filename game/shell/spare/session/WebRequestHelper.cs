namespace WrackleGame;

public static class WebRequestHelper
{
    /// <summary>Waits for the whole answer; empty when none comes.</summary>
    public static string RequestData(string url)
    {
        Log.Info($"Contacting {url}...");
        var text = Network.Read(url, answer => answer.ReadToEnd());
        Log.Info($"Finished downloading {url}");
        return text;
    }
}
