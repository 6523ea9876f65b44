/*
 * Fills a label with a fixed term, plain text or the term that fits the active input device. Read
 * builds the parameters from JSON and Show applies them. With device wordings, Show also listens
 * for device changes, and SetInputTerm then picks again from the parameters that Show kept.
 */
namespace WrackleGame;

/// <summary>A paragraph or a heading. It can have one wording for each kind of input device.</summary>
public sealed class TextWidget : ParameterWidget<TextWidget.Parameters>
{
    public sealed record Parameters(string Text) : BaseParameters
    {
        public Parameters(TermRef term) : this("") => Term = term;

        public TermRef Term { get; }

        /// <summary>The first whose devices include the active one counts.</summary>
        public OrderedDictionary<InputFlags, string> InputTerms { get; } = [];

        public override IEnumerable<string> Words => [TryGetTerm(out var term) ? term.Text : Text];

        public bool TryGetTerm(out TermRef term)
        {
            // A fixed Term wins over the device wordings, whose order matters only when several
            // match.
            term = Term.IsEmpty
                ? new(InputTerms.FirstOrDefault(entry => WrackleInputManager.HasActiveInput(entry.Key)).Value)
                : Term;
            return !term.IsEmpty;
        }
    }

    [Authored] Label _text = null!;

    Parameters? _data;

    protected override void Show(Parameters parameters)
    {
        _data = parameters;
        if (parameters.TryGetTerm(out var term)) _text.Term = term;
        else _text.Text = parameters.Text;
        if (parameters.InputTerms.Count > 0) GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, SetInputTerm);
    }

    protected override Parameters Read(Dictionary<string, object?> json)
    {
        if (json.TryReturnParameter<string>("text", out var text)) return new(new TermRef(text));
        var parameters = new Parameters("");
        // Keys that don't parse as InputFlags are skipped, and a value that is no string becomes
        // "". Two keys that parse to the same flags make Add throw.
        foreach (var (key, term) in json.Require<Dictionary<string, object?>>("input_terms", "Text Widget must have Text."))
            if (Enum.TryParse<InputFlags>(key, out var inputs)) parameters.InputTerms.Add(inputs, term as string ?? "");
        return parameters;
    }

    void SetInputTerm(GameEvent? gameEvent)
    {
        // Without a match the label keeps its last wording.
        if (_data!.TryGetTerm(out var term)) _text.Term = term;
    }
}
