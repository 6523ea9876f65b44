namespace WrackleGame;

/// <summary>Finds out whether the internet can be reached. Its calls wait for the answer.</summary>
public static class Network
{
    const int Length = 80;
    const string Page = "http://example.com/";
    const string Marker = "Example Domain";

    /// <summary>The first characters of a page, filled up with zero characters; empty when it can't be read.</summary>
    public static string GetHtmlFromUri(string resource) => Read(resource, answer =>
    {
        var start = new char[Length];
        answer.ReadBlock(start);
        return new(start);
    });

    public static bool ConnectedToInternet() => GetHtmlFromUri(Page).Contains(Marker);

    internal static string Read(string resource, Func<TextReader, string> read)
    {
        try
        {
            using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(5) };
            using var response = client.Send(new(HttpMethod.Get, resource), HttpCompletionOption.ResponseHeadersRead);
            if ((int)response.StatusCode is < 200 or >= 299) return "";
            using var reader = new StreamReader(response.Content.ReadAsStream());
            return read(reader);
        }
        catch (Exception error)
            when (error is HttpRequestException or InvalidOperationException or UriFormatException
                or TaskCanceledException or IOException)
        {
            return "";
        }
    }
}
