namespace WrackleGame;

/// <summary>Finds out whether the internet can be reached. Both calls wait for the answer.</summary>
public static class Network
{
    const int Length = 80;
    const string Page = "http://example.com/";
    const string Marker = "Example Domain";

    /// <summary>The first characters of a page, filled up with zero characters; empty when it can't be read.</summary>
    public static string GetHtmlFromUri(string resource)
    {
        try
        {
            using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(5) };
            using var response = client.Send(new(HttpMethod.Get, resource), HttpCompletionOption.ResponseHeadersRead);
            if ((int)response.StatusCode is < 200 or >= 299) return "";
            var start = new char[Length];
            using var reader = new StreamReader(response.Content.ReadAsStream());
            reader.ReadBlock(start);
            return new(start);
        }
        catch (Exception error)
            when (error is HttpRequestException or InvalidOperationException or UriFormatException
                or TaskCanceledException or IOException)
        {
            return "";
        }
    }

    public static bool ConnectedToInternet() => GetHtmlFromUri(Page).Contains(Marker);
}
