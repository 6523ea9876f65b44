namespace WrackleGame;

/// <summary>A line of text asked for through the platform's own keyboard.</summary>
public sealed class TextInputRequest
{
    public string Text { get; private set; } = "";

    /// <summary>False when the player dismissed it or the platform has no keyboard.</summary>
    public bool Succes { get; private set; }

    public static void SingleLine(string description, uint maximumCharacterCount, string text, Action<TextInputRequest> callback)
    {
        var request = new TextInputRequest { Text = text };
        if (!SteamManager.Initialized
            || !SteamManager.Steam.Value.TryAskForText(description, maximumCharacterCount, text, Answer)) Answer(null);

        void Answer(string? answer)
        {
            request.Succes = answer is not null;
            request.Text = answer ?? text;
            callback(request);
        }
    }
}
