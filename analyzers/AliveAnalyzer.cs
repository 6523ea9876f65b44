/*
 * Reports error WRK001 where code tests a value against null, or uses '?.', '??' or '??=' on it,
 * and the value's type is or implements Keel's IAlive. Initialize registers one handler per kind
 * of syntax; each handler only picks out the operand that is being tested and hands it to Report.
 * Report asks the semantic model about the operand's symbol first and its type second, and raises
 * the diagnostic on the whole expression.
 */
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Wrackle.Analyzers;

/// <summary>A destroyed object is absent though references to it remain, so a test against null would lie.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class AliveAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new(
        "WRK001", "Ask Exists()", "'{0}' can be destroyed while it is referenced: ask Exists(), or OrNull() before '?.' and '??'",
        "Keel", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        // Handlers may run at the same time on several threads, so they must stay free of shared
        // mutable state; they are static and read only Rule.
        context.EnableConcurrentExecution();
        context.RegisterSyntaxNodeAction(CheckComparison, SyntaxKind.EqualsExpression, SyntaxKind.NotEqualsExpression);
        context.RegisterSyntaxNodeAction(CheckPattern, SyntaxKind.IsPatternExpression);
        context.RegisterSyntaxNodeAction(c => Report(c, ((ConditionalAccessExpressionSyntax)c.Node).Expression),
            SyntaxKind.ConditionalAccessExpression);
        // Only the left side of '??' is tested for null, so a living type on the right is no
        // reason to report.
        context.RegisterSyntaxNodeAction(c => Report(c, ((BinaryExpressionSyntax)c.Node).Left), SyntaxKind.CoalesceExpression);
        context.RegisterSyntaxNodeAction(c => Report(c, ((AssignmentExpressionSyntax)c.Node).Left),
            SyntaxKind.CoalesceAssignmentExpression);
    }

    static void CheckComparison(SyntaxNodeAnalysisContext context)
    {
        var comparison = (BinaryExpressionSyntax)context.Node;
        // Null may stand on either side: 'x == null' reports x, and so does 'null == x'.
        if (comparison.Right.IsKind(SyntaxKind.NullLiteralExpression)) Report(context, comparison.Left);
        else if (comparison.Left.IsKind(SyntaxKind.NullLiteralExpression)) Report(context, comparison.Right);
    }

    static void CheckPattern(SyntaxNodeAnalysisContext context)
    {
        var test = (IsPatternExpressionSyntax)context.Node;
        // 'x is not null' wraps the null constant in a unary pattern, which is taken off here so
        // that both forms meet the same test.
        var pattern = test.Pattern is UnaryPatternSyntax not ? not.Pattern : test.Pattern;
        if (pattern is ConstantPatternSyntax constant && constant.Expression.IsKind(SyntaxKind.NullLiteralExpression))
            Report(context, test.Expression);
    }

    static void Report(SyntaxNodeAnalysisContext context, ExpressionSyntax value)
    {
        // This comes before the type test because the exemption belongs to the member that was
        // read, not to the type that it returns.
        if (AnswersOnlyLiving(context.SemanticModel.GetSymbolInfo(value, context.CancellationToken).Symbol)) return;
        var type = context.SemanticModel.GetTypeInfo(value, context.CancellationToken).Type;
        // An expression without a type of its own, such as the null literal in 'null == null',
        // ends here.
        if (type is null || !IsAlive(type)) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Node.GetLocation(), type.Name));
    }

    /// <summary>
    /// The attribute is matched by its simple name. OriginalDefinition leads from a constructed
    /// generic member back to its declaration.
    /// </summary>
    static bool AnswersOnlyLiving(ISymbol? member) =>
        member is IPropertySymbol or IMethodSymbol
            && member.OriginalDefinition.GetAttributes().Any(a => a.AttributeClass?.Name == "OnlyAliveAttribute");

    /// <summary>
    /// AllInterfaces doesn't include the type itself, so IAlive is tested by name first. A type
    /// parameter is judged by its constraints, recursively: with 'where T : U' and 'where U :
    /// IAlive', T counts too.
    /// </summary>
    static bool IsAlive(ITypeSymbol type) =>
        type is { Name: "IAlive", ContainingNamespace.Name: "Keel" }
        || type.AllInterfaces.Any(i => i is { Name: "IAlive", ContainingNamespace.Name: "Keel" })
        || type is ITypeParameterSymbol parameter && parameter.ConstraintTypes.Any(IsAlive);
}
