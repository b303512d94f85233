global using Core.Security;
global using Vostrel.Core;
