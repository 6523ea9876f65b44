namespace WrackleGame;

/// <summary>Stands beside a <see cref="FeedbackForm"/> and adds something to its reports.</summary>
public abstract class FeedbackElement : Component
{
    [Authored] FeedbackForm _form = null!;

    protected FeedbackForm Form => _form;

    public virtual void FormOpened(FeedbackReport report) { }

    /// <summary>Before the report is written.</summary>
    public virtual void FormSubmitted(FeedbackReport report) { }

    public virtual void FormClosed() { }
}
