using Keel;

namespace WrackleGame;

/// <summary>Fills a list with more lines than it can show.</summary>
public sealed class ShowroomLog : Component
{
    sealed class Line(int number) : ITextParameters
    {
        public string? GetParameterValue(string name) => name == "LINE" ? number.ToString() : null;
    }

    [Authored] Template _line = null!;
    [Authored] int _count = 40;

    protected override void OnCreated()
    {
        for (var i = 1; i <= _count; i++)
        {
            var label = _line.Root.Instantiate(Get<ScrollView>()!.Content).GetInChildren<Label>()!;
            var line = new Line(i);
            Texts.AddProvider(line);
            label.Translate();
            Texts.RemoveProvider(line);
        }
    }
}
