namespace WrackleGame;

/// <summary>A piece of a guide page. Pages name its template by <see cref="ID"/>, and each use is one copy.</summary>
public abstract class BaseWidget : UiElement
{
    /// <summary>What one use shows.</summary>
    public record BaseParameters
    {
        /// <summary>What a search finds, with tags: all that it says.</summary>
        public virtual IEnumerable<string> Words => [];
    }

    [Authored] string _id = "";

    public string ID => _id;

    public abstract void Initialize(BaseParameters parameters);

    /// <summary>Asked of the template, with the "parameters" of a page file if it has any.</summary>
    public abstract BaseParameters CreateParameters(Dictionary<string, object?>? parameters);
}

/// <summary>A widget with parameters of its own.</summary>
public abstract class ParameterWidget<T> : BaseWidget where T : BaseWidget.BaseParameters
{
    public sealed override void Initialize(BaseParameters parameters)
    {
        if (parameters is T own) Show(own);
        else Log.Error($"Incorrect parameters provided to {GetType().Name}", this);
    }

    public override BaseParameters CreateParameters(Dictionary<string, object?>? parameters) =>
        Read(parameters ?? throw new InvalidDataException($"A '{ID}' widget must have parameters."));

    protected abstract void Show(T parameters);

    protected virtual T Read(Dictionary<string, object?> json) =>
        throw new InvalidDataException($"A '{ID}' widget can't be described in a page file.");
}
