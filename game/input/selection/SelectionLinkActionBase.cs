/*
 * Binds context actions to SelectionLink, so subclasses needn't name the type.
 */
namespace WrackleGame;

public abstract class SelectionLinkActionBase : ContextActionBase<SelectionLink>;
